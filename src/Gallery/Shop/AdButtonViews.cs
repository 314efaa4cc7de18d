using System.Numerics;
using AdsGameLogic;

namespace Quarn.Gallery;

internal static class AdButtonViews
{
    /// <summary>The view of an ad button, with the blocker that covers it while no ad is loaded.</summary>
    public static AdButtonBaseHierarchy AdButton(this InterfacePage page, string caption, Transform parent, Vector2 position, Vector2 size)
    {
        var button = page.SmallButton(caption, parent, position, size);
        var view = button.SceneObject.AddComponent<AdButtonBaseHierarchy>();
        (view.Object, view.Button, view.Label) = (button.SceneObject, button, button.SceneObject.GetComponentInChildren<Label>()!);
        view.BlockerButton = InterfacePage.Area("Blocker", button.Transform, default, size).SceneObject.AddComponent<Button>();
        return view;
    }
}
