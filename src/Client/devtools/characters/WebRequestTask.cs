using HttpNetwork;
using Newtonsoft.Json;
using ObrelEngine.Infrastructure;

namespace StartingCharacters;

/// <summary>
/// One command to the administration server. It is posted once and never repeated, since a repeated command could make a second row.
/// Disposing the task aborts its request.
/// </summary>
public class WebRequestTask(string url, string command) : AsynchronousTask, IDisposable
{
    private const int TimeoutSeconds = 30;

    /// <summary>When true, a failure is not reported.</summary>
    public bool silent;

    private readonly string url_ = url;
    private readonly string command_ = command;
    private WebRequest? www_;
    private IDisposable? updates_;
    private double deadline_;

    public bool success { get; private set; }

    public string? error { get; private set; }

    public override void Start()
    {
        if (CompileConstants.RETAIL)
        {
            error = "Trying to execute debug command in retail";
            Exc.Report(ExcMap.RUNTIME_ERROR, error);
            Finish();
            return;
        }

        var form = HttpUtils.GetForm(command_);
        FillForm(form);
        deadline_ = Time.UnscaledElapsed + TimeoutSeconds;
        www_ = WebRequest.Post(url_, form);
        www_.Send();
    }

    public void Dispose()
    {
        updates_?.Dispose();
        www_?.Dispose();
        (updates_, www_) = (null, null);
    }

    protected override void OnInit() => updates_ = context.events.Subscribe<EngineUpdateEvent>(Update);

    protected virtual void FillForm(WebForm form)
    {
    }

    /// <summary>Runs when the request has ended, with or without <see cref="success"/>.</summary>
    protected virtual void OnComplete()
    {
    }

    /// <summary>Parses the response. Returns null after a failure; an unreadable or incomplete response counts as one.</summary>
    protected T? ReadAnswer<T>(Predicate<T> isComplete) where T : class
    {
        if (!success)
            return null;
        try
        {
            var answer = JsonRecords.Read<T>(www_!.Text);
            if (isComplete(answer))
                return answer;
            Fail("The answer lacks what was asked for.");
        }
        catch (JsonException)
        {
            // The parser's message may quote the answer, and that holds a save.
            Fail("The answer cannot be read.");
        }

        return null;
    }

    private void Update()
    {
        if (www_ is null || (!www_.IsDone && Time.UnscaledElapsed < deadline_))
            return;
        if (!www_.IsDone)
            Fail($"No answer within {TimeoutSeconds} seconds.");
        else if (www_.Error.Length > 0)
            Fail(www_.Error);
        else
            success = true;
        OnComplete();
        Finish();
    }

    private void Fail(string reason)
    {
        (success, error) = (false, reason);
        if (!silent)
            Exc.Report(ExcMap.RUNTIME_ERROR, $"{GetType().Name} web task error: {reason}");
    }

    private void Finish()
    {
        Dispose();
        Complete();
    }
}
