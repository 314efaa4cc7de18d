/*
 * Runs the store's review prompt as a routine. RequestReview stops the routine it started last and
 * runs ReviewFlow, which creates a client, waits for a ticket, launches the prompt with it and
 * waits again. The outcome goes only to the log; the caller gets no result.
 */
using System.Collections;

namespace RateApp;

/// <summary>Shows the store's "rate this app" prompt, after fetching a ticket for it. A new request cancels the previous one.</summary>
public sealed class AndroidRateAppPlatform(Func<IReviewClient> createClient) : IRateAppPlatform
{
    private Routine? currentReviewFlow_;

    public AndroidRateAppPlatform() : this(() => new AbsentReviewClient())
    {
    }

    public void RequestReview(Context context)
    {
        var routineRunner = context.GetSharedObject<RoutineRunner>();
        routineRunner.Stop(currentReviewFlow_);
        currentReviewFlow_ = routineRunner.Run(ReviewFlow());
    }

    private IEnumerator ReviewFlow()
    {
        var reviewClient = createClient();
        var request = reviewClient.RequestTicket();
        yield return request;
        // Relies on the runner resuming only once the yielded task has finished; otherwise
        // GetResult would block.
        var (error, reviewTicket) = request.GetAwaiter().GetResult();
        if (error != ReviewErrorCode.NoError)
        {
            // The default AbsentReviewClient ends here with StoreNotFound, so Launch is not
            // reached.
            Log.Error("Error while requesting Android app review: {0}", error);
            yield break;
        }

        var launch = reviewClient.Launch(reviewTicket!);
        yield return launch;
        error = launch.GetAwaiter().GetResult();
        if (error == ReviewErrorCode.NoError)
            Log.Info("AndroidRateAppPlatform review successfully requested");
        else
            Log.Error("Error in request Android app review flow: {0}", error);
    }
}
