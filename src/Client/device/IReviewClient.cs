namespace RateApp;

public enum ReviewErrorCode
{
    NoError,
    StoreNotFound,
    RequestFailed,
    LaunchFailed,
}

/// <summary>The store's review service. It returns error codes and never throws.</summary>
public interface IReviewClient
{
    Task<(ReviewErrorCode Error, object? Ticket)> RequestTicket();

    Task<ReviewErrorCode> Launch(object ticket);
}

/// <summary>The review client for a device without a store. Every call fails with "store not found".</summary>
internal sealed class AbsentReviewClient : IReviewClient
{
    public Task<(ReviewErrorCode Error, object? Ticket)> RequestTicket() => Task.FromResult<(ReviewErrorCode, object?)>((ReviewErrorCode.StoreNotFound, null));

    public Task<ReviewErrorCode> Launch(object ticket) => Task.FromResult(ReviewErrorCode.StoreNotFound);
}
