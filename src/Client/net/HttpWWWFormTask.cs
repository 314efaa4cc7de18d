/*
 * Plugs a form into the base class's retrying POST by overriding StartPost, which runs for each
 * attempt and so sends the same form again.
 */
namespace HttpNetwork;

/// <summary>Posts a form.</summary>
public sealed class HttpWWWFormTask : HttpCommandTask
{
    private WebForm? wwwForm_;

    public HttpWWWFormTask()
    {
    }

    public HttpWWWFormTask(string url, WebForm wwwForm, int layer) => SetData(url, wwwForm, layer);

    public void SetData(string url, WebForm wwwForm, int layer)
    {
        // Runs Reset, which clears wwwForm_, so the form must be assigned afterwards.
        SetData(url, (byte[]?)null, layer);
        wwwForm_ = wwwForm;
    }

    protected override void Reset()
    {
        wwwForm_ = null;
        base.Reset();
    }

    protected override void StartPost(HttpDownloadTask attempt, float delay) => attempt.StartPost(wwwForm_!, delay);
}
