/*
 * Opens a dialog with message, stack trace and version when ExceptionsManager reports an error.
 * OnInit adds the dialog hidden to the system canvas and subscribes; the handler fills the texts
 * and calls Show. While the dialog is open, further errors are ignored, so the first one stays
 * readable; after Hide the next error opens it again.
 */
using ExceptionsModule;
using TemplatesManagement;

namespace SystemUI;

/// <summary>Shows developers the first error that happens, until they close it.</summary>
public sealed class ExceptionDialogController : ContextInstance
{
    private ExceptionDialogHierarchy hierarchy_ = null!;
    private ExceptionsManager? exceptionsManager_;
    private string? version_;

    public void Show()
    {
        hierarchy_.Transform.SetAsLastSibling();
        hierarchy_.SceneObject.SetActive(true);
        hierarchy_.scroll.NormalizedPosition = new(0, 1);
    }

    public void Hide() => hierarchy_.SceneObject.SetActive(false);

    protected override void OnInit()
    {
        var template = Resources.Load<ExceptionDialogHierarchy>(TemplateNames.ExceptionDialog)
            ?? throw new InvalidOperationException($"The resources hold no template \"{TemplateNames.ExceptionDialog}\".");
        hierarchy_ = GetSharedObject<UISystemCanvas>().Add(template);
        exceptionsManager_ = GetSharedObject<ExceptionsManager>();
        exceptionsManager_.ExceptionReceived += HandledExceptionReceived;
        hierarchy_.closeButton.Clicked += Hide;
        Hide();
    }

    protected override void OnDispose()
    {
        // Null if OnInit threw before it fetched the manager.
        exceptionsManager_?.ExceptionReceived -= HandledExceptionReceived;
        EngineObject.Destroy(hierarchy_.OrNone()?.SceneObject);
    }

    private void HandledExceptionReceived(ExceptionArgs args)
    {
        if (!hierarchy_.Exists() || hierarchy_.SceneObject.ActiveSelf)
            return;
        // Reports without an entry, warnings and infos do not open the dialog.
        if (args.exceptionEntry is null or { Type: ExceptionType.Warning or ExceptionType.Info })
            return;

        // Without an exception object, the title and message of the report are shown instead.
        hierarchy_.exceptionTitle.Text = "Error: " + (args.exc is null ? args.resultTitle : args.exc.Message);
        hierarchy_.stackText.Text = (args.exc is null ? args.resultMessage : args.exc.StackTrace) ?? "";
        // The version is loaded at the first error and kept for later ones.
        hierarchy_.versionLabel.Text = "Version: " + (version_ ??= Resources.LoadText("version"));
        Show();
    }
}
