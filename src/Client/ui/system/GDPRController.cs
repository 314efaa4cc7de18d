/*
 * Shows a consent dialog on the system canvas unless acceptance is already stored on the device.
 * The toggle enables the accept button, and a click on that button removes the dialog, stores the
 * acceptance and runs the callback. If acceptance was stored before, the callback does not run, so
 * callers must check Accepted themselves.
 */
using ObrelEngine;
using SystemUI;

namespace UIModule;

/// <summary>Asks the player to accept the terms, once on each device.</summary>
public sealed class GDPRController : ContextInstance
{
    private const string AcceptedKey = "GDPRAccepted";
    private const float DisabledAlpha = 0.5f;

    private UIGDPRHierarchy? hierarchy_;
    /// <summary>
    /// Read only at the click, so it may be set while the dialog is already open.
    /// </summary>
    private Action? acceptCallback_;

    public bool Accepted
    {
        // On iOS this is true without reading the stored value, so the dialog is not shown there.
        get => CompileConstants.IOS || LocalData.GetValueSafe(AcceptedKey, false, silent: true);
        set => LocalData.SetValue(AcceptedKey, value);
    }

    /// <summary>Sets the callback that runs when the player accepts.</summary>
    public void SetAcceptCallback(Action callback) => acceptCallback_ = callback;

    protected override void OnInit()
    {
        if (Accepted)
            return;
        var canvas = GetSharedObject<UISystemCanvas>();
        if (canvas.Config.GDPR.OrNone() is not { } template)
        {
            // Nobody can accept, so the game will never start.
            Exc.Report(ExcMap.RUNTIME_ERROR, "Don't forget to assign GDPR screen to the UISystemConfig!", this);
            return;
        }

        var dialog = hierarchy_ = canvas.Add(template);
        dialog.title.Text = Localisation.Get("UI_GDPR_Title");
        dialog.text1.Text = Localisation.Get("UI_GDPR_Text1");
        dialog.text2.Text = Localisation.Get("UI_GDPR_Text2");
        dialog.toggleLabel.Text = Localisation.Get("UI_GDPR_AcceptButton");
        dialog.acceptButtonLabel.Text = Localisation.Get("UI_GDPR_ContinueButton");
        dialog.SceneObject.SetActive(true);
        PlateTween.Of(dialog)?.PlayForward(null);

        dialog.toggle.Changed += ToggleChangedHandler;
        dialog.acceptButton.Clicked += AcceptedHandler;
        dialog.toggle.IsOn = false;
        // Called directly so that the button starts disabled even if setting IsOn raises no
        // Changed event.
        ToggleChangedHandler(false);
    }

    // The canvas lives longer, and the next controller brings a dialog of its own.
    protected override void OnDispose() => EngineObject.DestroyNow(hierarchy_.OrNone()?.SceneObject);

    private void ToggleChangedHandler(bool state)
    {
        hierarchy_!.acceptButton.Interactable = state;
        hierarchy_.acceptButtonImage.Material = state ? null : hierarchy_.grayscaleMaterial;
        hierarchy_.acceptButtonCanvasGroup.OrNone()?.Alpha = state ? 1 : DisabledAlpha;
    }

    private void AcceptedHandler()
    {
        // Hides the dialog at once, no matter when Destroy takes effect.
        hierarchy_!.SceneObject.SetActive(false);
        EngineObject.Destroy(hierarchy_.SceneObject);
        // Stored before the callback, which can then already read Accepted as true.
        Accepted = true;
        acceptCallback_.SafeInvoke();
    }
}
