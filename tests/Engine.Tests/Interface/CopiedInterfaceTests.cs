/*
 * Checks that a panel copied with EngineObject.Instantiate has controls that work on the copied
 * parts and leave the originals alone. The test builds a panel with a slider, a toggle and a
 * scroll view, copies it, uses the copy through clicks and a drag, and then looks at both. Handle,
 * Mark, Target and Content point inside the panel, so each must lead to its counterpart in the
 * copy.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Interface;

public class CopiedInterfaceTests : CanvasFixture
{
    /// <summary>Windows are copied from templates, several of one kind side by side.</summary>
    [Fact]
    public void ACopiedPanelWorksOnItsOwnParts()
    {
        RectTransform panel = Element("Original", Root, new Rect(0, 0, 500, 900));
        RectTransform line = Element("Line", panel, new Rect(50, 50, 400, 50));
        Slider slider = line.SceneObject.AddComponent<Slider>();
        slider.Handle = Element("Handle", line, new Rect(0, 0, 20, 20));
        RectTransform bed = Element("Switch", panel, new Rect(50, 150, 400, 100));
        Toggle toggle = bed.SceneObject.AddComponent<Toggle>();
        toggle.Target = bed.SceneObject.AddComponent<Image>();
        toggle.Mark = Element("Mark", bed, new Rect(0, 0, 20, 20)).SceneObject.AddComponent<Image>();
        toggle.Normal.Color = new Color(0.5f, 0.5f, 0.5f);
        RectTransform window = Element("Window", panel, new Rect(50, 300, 400, 500));
        RectTransform content = Element("Content", window, new Rect(0, 0, 400, 1000));
        window.SceneObject.AddComponent<ScrollView>().Content = content;

        var copy = (RectTransform)EngineObject.Instantiate(panel, Root);
        // Clicks find their target by path, so the copy needs a name of its own.
        copy.Name = "Copy";
        copy.AnchoredPosition = new(550, 0);
        Host.Click("Copy/Switch");
        Host.Click("Copy/Line");
        Host.Drag("Copy/Window", new Vector2(0, 100));

        Toggle copiedToggle = copy.SceneObject.GetComponentInChildren<Toggle>()!;
        Assert.True(copiedToggle.IsOn && copiedToggle.Mark!.SceneObject.ActiveSelf);
        copiedToggle.Normal.Color = new Color(1, 0, 0);
        Assert.Equal(0.5f, copy.SceneObject.GetComponentInChildren<Slider>()!.Value, 3);
        Assert.True(copy.SceneObject.GetComponentInChildren<ScrollView>()!.NormalizedPosition.Y < 1);

        // Gives the original toggle a frame to apply its look. Were Normal shared, the copy's red
        // would bring G from 0.5 down to 0.
        Host.Step();
        Assert.False(toggle.IsOn || toggle.Mark.SceneObject.ActiveSelf);
        Assert.Equal(0.5f, toggle.Target.Tint.G);
        Assert.Equal(0, slider.Value);
        Assert.Equal(1, window.SceneObject.GetComponent<ScrollView>()!.NormalizedPosition.Y);
    }
}
