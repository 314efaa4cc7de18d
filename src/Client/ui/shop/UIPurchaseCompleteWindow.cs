using ObrelEngine;
using ShopConstructor;
using UIActionsBusModule;
using UIModule;

namespace Shop;

/// <summary>Thanks the player for a real-money purchase. No HUD state may list it, or it would show without one.</summary>
public sealed class UIPurchaseCompleteWindow : UIElementController
{
    private const float FadeSeconds = 0.3f;

    private readonly UIPurchaseCompleteHierarchy hierarchy_;
    private Action? callback_;

    public UIPurchaseCompleteWindow(UIPurchaseCompleteHierarchy hierarchy) : base(hierarchy.SceneObject, ShopConstructorUiElement.PurchaseComplete)
    {
        hierarchy_ = hierarchy;
        AddDisposable(new SceneObjectActivator(hierarchy, true));
        hierarchy.SetActive(false);
    }

    /// <param name="callback">Runs when the player closes it.</param>
    public void Show(Action? callback)
    {
        callback_ = callback;
        SetActive(true);
    }

    protected override void OnInit()
    {
        AddDisposable(context.GetSharedObject<ActionsBusController>().CommonButton(hierarchy_.button.Button, ButtonHandler));
        appearanceTween_ = new FaderTween(hierarchy_.SceneObject, FadeSeconds);
        hierarchy_.title.Text = Localisation.Get(LangMap.uiPurchaseCompleteTitle);
        hierarchy_.text.Text = Localisation.Get(LangMap.uiPurchaseCompleteText);
        hierarchy_.button.Label.Text = Localisation.Get(LangMap.uiPurchaseCompleteButton);
    }

    private void ButtonHandler()
    {
        // The button can still be clicked while it fades out.
        if (!IsActive)
            return;
        SetActive(false);
        callback_.SafeInvoke();
    }
}
