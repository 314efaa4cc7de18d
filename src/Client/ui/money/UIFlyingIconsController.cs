using System.Numerics;
using ObrelEngine;

namespace UIModule;

/// <summary>Animates icons that fly to a counter one after the other, on unscaled time. No HUD state hides it.</summary>
public sealed class UIFlyingIconsController : UIElementController
{
    /// <summary>Seconds from the first icon's start to the last one's arrival.</summary>
    public const float DURATION = 2;

    private const int MAX_ICONS = 10;
    private const float DELAY = 0.1f;

    private readonly UIFlyingIconsHierarchy hierarchy_;
    private readonly SceneObjectPool<UIFlyingIconHierarchy> pool_;

    public UIFlyingIconsController(UIFlyingIconsHierarchy hierarchy) : base(hierarchy.SceneObject, UiUiElement.FlyingIcons)
    {
        hierarchy_ = hierarchy;
        var template = Resources.Load<UIFlyingIconHierarchy>(UITemplateNames.FlyingIcon)
            ?? throw new InvalidOperationException($"The resources hold no template \"{UITemplateNames.FlyingIcon}\".");
        pool_ = new SceneObjectPool<UIFlyingIconHierarchy>(MAX_ICONS, template, hierarchy.Transform, Own);
        pool_.CreateObjects();
    }

    public override void SetActive(bool state) => base.SetActive(true);

    /// <summary>Sends icons to the counter, taking sprite, size and destination from the counter's icon.</summary>
    public void Send(ResourceWidgetController widget, UIFlyingIconsArgs args)
    {
        widget.SetActive(true);
        var goal = (RectTransform)widget.Icon.Transform;
        args.icon = widget.Icon.Sprite;
        args.sizeDelta = goal.Rect.Size;
        args.endPosition = goal.Position.AsVector2();
        Send(args);
    }

    public void Send(UIFlyingIconsArgs args)
    {
        args.isTaken = true;
        var count = Math.Clamp(args.iconsCount > 0 ? args.iconsCount : args.count, 0, MAX_ICONS);
        var seconds = DURATION - DELAY * (count - 1);
        var launches = new Sequence(this);
        launches.Unscaled();
        for (var i = 0; i < count; i++)
            launches.AppendCallback(() => Launch(args, seconds)).AppendInterval(DELAY);
        launches.AppendInterval(seconds + args.callbackDelay).AppendCallback(() => args.callback.SafeInvoke());
    }

    protected override void OnDispose()
    {
        Tween.KillTarget(this);
        base.OnDispose();
    }

    // The layer may outlive this element, and serve the next one.
    private void Own(UIFlyingIconHierarchy copy) => AddDisposable(new SceneObjectActivator(copy, true));

    private void Launch(UIFlyingIconsArgs args, float seconds)
    {
        var flier = pool_.GetObject();
        flier.icon.Sprite = args.icon;
        ((RectTransform)flier.icon.Transform).SizeDelta = args.sizeDelta;
        flier.Transform.Position = new Vector3(args.startPosition, 0);
        PlateTween.Of(flier)?.PlayForward(null);
        flier.Transform.MoveTo(new Vector3(args.endPosition, 0), seconds)
            .With(hierarchy_.curve)
            .Unscaled()
            .OnComplete(() => pool_.ReturnObject(flier));
    }
}
