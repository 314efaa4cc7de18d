/*
 * Drives buttons, toggles, sliders and dropdowns through simulated input and checks their state,
 * looks and notices. Each test builds a control under Root, wires its parts by hand, then queues
 * events and steps the host or uses Host.Click and Host.Drag. Notices from Changed are gathered in
 * a list, so their order counts as well as their values. Elements are placed in reference units,
 * but pointer and PixelRect values are in pixels, 2 for every 3 units.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Interface;

public class ControlTests : CanvasFixture
{
    [Fact]
    public void LooksFollowThePointerAndWhatIsEmptyStaysNormal()
    {
        Button button = Button("Button", Root, new Rect(300, 300, 300, 150));
        Image face = button.SceneObject.AddComponent<Image>();
        RectTransform caption = Element("Caption", (RectTransform)button.Transform, new Rect(0, 0, 10, 10));
        var pressedPicture = new Sprite(new Texture(4, 4), new Rect(0, 0, 4, 4), default);
        button.Target = face;
        button.Normal.Color = new Color(0.5f, 0.5f, 0.5f);
        (button.Pressed.Sprite, button.Pressed.Shift) = (pressedPicture, new Vector2(0, -6));
        button.Disabled.Color = new Color(1, 0, 0);
        float usual = caption.Position.Y;

        Host.Input.Pointer(Clicks.Reachable("Button"));
        Host.Input.Button(0, true);
        Host.Step();
        Assert.Same(pressedPicture, face.Replacement);
        // Pressed was given no colour of its own, so the normal one stays.
        Assert.Equal(button.Normal.Color, face.Tint);
        // The shift of -6 units is 4 pixels down.
        Assert.Equal(usual - 4, caption.Position.Y, 3);

        Host.Input.Button(0, false);
        button.Interactable = false;
        Host.Step();
        Assert.Null(face.Replacement);
        Assert.Equal(button.Disabled.Color, face.Tint);
        Assert.Equal(usual, caption.Position.Y, 3);
        // Looks work through Tint and Replacement and leave the image's own colour alone.
        Assert.Equal(Color.White, face.Color);
    }

    [Fact]
    public void AToggleTellsOfRealChangesOnly()
    {
        Toggle toggle = Element("Toggle", Root, new Rect(300, 300, 300, 150)).SceneObject.AddComponent<Toggle>();
        toggle.Mark = Element("Mark", (RectTransform)toggle.Transform, new Rect(0, 0, 10, 10)).SceneObject.AddComponent<Image>();
        var told = new List<bool>();
        toggle.Changed += told.Add;

        toggle.IsOn = false;
        Assert.False(toggle.Mark.SceneObject.ActiveSelf);
        Host.Click("Toggle");
        Assert.True(toggle.Mark!.SceneObject.ActiveSelf);
        toggle.IsOn = true;
        toggle.IsOn = false;

        // Only the click and the last assignment changed the value; the other two repeated it and
        // are not told.
        Assert.Equal([true, false], told);
    }

    [Fact]
    public void ATapThatTheSystemAlsoTellsAsAClickCountsOnce()
    {
        Toggle toggle = Element("Toggle", Root, new Rect(300, 300, 300, 150)).SceneObject.AddComponent<Toggle>();
        Vector2 place = Clicks.Reachable("Toggle");
        Host.Input.Pointer(place);
        // One finger is reported both as a touch and as a mouse button. Counted twice, the tap
        // would switch the toggle on and off again.
        foreach (TouchPhase phase in new[] { TouchPhase.Began, TouchPhase.Ended })
        {
            Host.Input.ButtonForFinger(down: phase == TouchPhase.Began);
            Host.Input.Touch(0, phase, place);
        }

        Host.Step();
        Assert.True(Input.ButtonHeld(0));
        Host.Step(2);
        Assert.True(toggle.IsOn);

        // A click without a finger must still count afterwards.
        Host.Click("Toggle");
        Assert.False(toggle.IsOn);
    }

    [Fact]
    public void ASliderFollowsThePointerAndStaysBetweenItsEnds()
    {
        Slider slider = Element("Slider", Root, new Rect(150, 300, 600, 60)).SceneObject.AddComponent<Slider>();
        slider.Fill = Element("Fill", (RectTransform)slider.Transform, new Rect(0, 0, 0, 60));
        slider.Handle = Element("Handle", (RectTransform)slider.Transform, new Rect(-30, 0, 60, 60));
        var told = new List<float>();
        slider.Changed += told.Add;

        // The slider runs from pixel 100 to 500, so a click in its middle at 300 gives 0.5 and
        // fills 300 of its 600 units.
        Host.Click("Slider");
        Assert.Equal(0.5f, slider.Value, 4);
        Assert.Equal(300, slider.Fill.Rect.Width, 2);
        Assert.Equal(300, slider.Handle.PixelRect.Center.X, 2);

        Host.Drag("Slider", new Vector2(500, 0));
        Assert.Equal(1, slider.Value);
        slider.Value = 7;
        slider.Value = float.NaN;
        slider.Value = -1;
        // The last notices are 1 and then 0, compared in reverse: 7 and -1 are held at the ends,
        // and NaN is never told.
        Assert.Equal([0, 1], told.TakeLast(2).Reverse());
    }

    [Theory]
    [InlineData(1700, false)]
    [InlineData(100, true)]
    public void ADropdownOpensWhereThereIsRoomAndClosesAtAPressElsewhere(float y, bool goesUp)
    {
        Dropdown dropdown = Element("Languages", Root, new Rect(300, y, 300, 90)).SceneObject.AddComponent<Dropdown>();
        RectTransform template = Element("Item", (RectTransform)dropdown.Transform, new Rect(0, 0, 300, 90));
        Element("Caption", template, new Rect(0, 0, 300, 90)).SceneObject.AddComponent<Label>();
        dropdown.ItemTemplate = template;
        foreach (string text in new[] { "English", "Deutsch", "Русский" })
            dropdown.Options.Add(new DropdownOption { Text = text });
        var told = new List<int>();
        dropdown.Changed += told.Add;

        Host.Click("Languages");
        // Three items of 60 pixels make a list 180 high. At y = 1700 it hangs below the control,
        // from 1133.33 - 180 = 953.33. At y = 100 only 66.67 pixels are free below, so it stands
        // on the upper edge, at 190 units or 126.67 pixels.
        Rect list = ((RectTransform)Scenes.Find("Languages list/Frame")!.Transform).PixelRect;
        Near(new Rect(200, goesUp ? 126.667f : 953.333f, 200, 180), list);

        ((RectTransform)dropdown.Transform).AnchoredPosition += new Vector2(30, 0);
        // The open list has followed its control after a step; 30 units are 20 pixels.
        Host.Step();
        Near(new Rect(220, list.Y, 200, 180), ((RectTransform)Scenes.Find("Languages list/Frame")!.Transform).PixelRect);

        // Half the list's height is the middle of three items, index 1 whichever way it opened.
        Host.Input.Pointer(new Vector2(300, list.Y + 90));
        Host.Input.Button(0, true);
        Host.Input.Button(0, false);
        Host.Step(2);
        Assert.Equal([1], told);
        Assert.Null(Scenes.Find("Languages list"));

        Host.Click("Languages");
        Host.Input.Pointer(new Vector2(10, 10));
        // The press alone closes the list, without a release, and chooses nothing.
        Host.Input.Button(0, true);
        Host.Step(2);
        Assert.Null(Scenes.Find("Languages list"));
        Assert.Equal(1, dropdown.Value);
    }
}
