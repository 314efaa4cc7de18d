/*
 * Drives the developer GUI through a headless host: Tool shows a drawing callback in a GuiTool
 * component, and Click, Press, Release, Key and Type feed input and step frames. The callback runs
 * again as frames pass, and a button tells of its press by returning true there. Callbacks leave
 * what they saw in captured locals, which the tests then compare. Input is only taken in by a
 * step, so the helpers set it first and step after. Positions are pixels from the upper left
 * corner.
 */
using System.Globalization;
using System.Numerics;
using Quarn.Engine.Tests.Interface;
using Quarn.Tests;

namespace Quarn.Engine.Tests.DeveloperGui;

public sealed class GuiTests : CanvasFixture
{
    [Fact]
    public void RowsWithEqualCaptionsArePressedOneByOne()
    {
        var pressed = new List<string>();
        Tool(() =>
        {
            for (int row = 0; row < 3; row++)
            {
                // The number sets the equal captions of one row apart from those of the next.
                using (Gui.Id(row))
                using (Gui.Row())
                {
                    if (Gui.Button("x", Square))
                        pressed.Add($"{row} left");
                    if (Gui.Button("x", Square))
                        pressed.Add($"{row} right");
                }
            }
        });

        // Squares of 40 pixels with gaps of 4.
        Click(60, 60);
        // The click before fell into the second column of row 1, from 44 to 84 both ways. This one
        // hits row 2, from 88 to 128, and the next lies right of both columns and presses nothing.
        Click(20, 100);
        Click(300, 100);
        Assert.Equal(["1 right", "2 left"], pressed);
    }

    [Fact]
    public void AThrowingComponentLeavesTheOthersAndTheGameAlone()
    {
        int presses = 0;
        Vector2 scrolled = default;
        Tool(() =>
        {
            // None of these four scopes is closed, as the throw comes first; the next tool must
            // still get its button at the upper left corner.
            Gui.Area(new Rect(300, 0, 200, 200));
            Gui.Row();
            Gui.Scroll(ref scrolled);
            Gui.Id("lost");
            throw new InvalidOperationException("Broken tool");
        });
        Tool(() => presses += Gui.Button("whole", Square) ? 1 : 0);
        int before = Time.FrameCount;
        for (int i = 0; i < 150; i++)
            Click(20, 20);
        // A click takes two frames, one for the press and one for the release, so 150 clicks make
        // 300.
        Assert.Equal((150, 300), (presses, Time.FrameCount - before));
        Assert.All(EngineConsole.RecentLines().Where(line => line.Kind is LogKind.Error or LogKind.Exception), line => Assert.Contains("Broken tool", line.Text));
    }

    [Fact]
    public void WhatLiesUnderTheGuiGetsNoPointer()
    {
        int presses = 0;
        bool heldInGame = false;
        Button("Play", Root, new Rect(0, 0, 1080, 1920)).Clicked += () => presses++;
        Tool(() => Gui.Button("debug", Square));
        Press(20, 20);
        heldInGame |= Input.ButtonHeld(0);
        Release();
        Assert.Equal((0, false), (presses, heldInGame));

        // A press that begins in the game stays there, even when the pointer moves over the tool.
        Press(300, 300);
        Host.Input.Pointer(Pixel(20, 20));
        Host.Step();
        Assert.True(Input.ButtonHeld(0));
        // The pointer is over the tool now, yet the game's button, whose rectangle also covers
        // this point, must still get its click.
        Release();
        Assert.Equal(1, presses);
    }

    [Fact]
    public void LosingTheFocusPressesNoButton()
    {
        int presses = 0;
        Tool(() => presses += Gui.Button("reset", Square) ? 1 : 0);
        Press(20, 20);
        // The button is down at this point. Losing the focus has to end the hold without the press
        // that a release here would give.
        Host.Input.Focus(false);
        Host.Step(2);
        Assert.Equal(0, presses);
    }

    [Fact]
    public void TheStickRestsWhileAnAreaIsOpenButNotOverASingleButton()
    {
        var stick = Element("Stick", Root, new Rect(0, 0, 1080, 1920)).SceneObject.AddComponent<Joystick>();
        bool isOpen = false;
        Tool(() =>
        {
            Gui.Button("debug", Square);
            if (isOpen)
                Gui.Area(new Rect(100, 100, 100, 100)).Dispose();
        });
        Host.Input.Key(KeyCode.D, true);
        Host.Input.Pointer(Pixel(20, 20));
        Host.Step();
        Assert.Equal(Vector2.UnitX, stick.Value);
        isOpen = true;
        // The pointer is at (20, 20), outside the area from 100 to 200, and D is still held: the
        // open area alone stops the stick.
        Host.Step(2);
        Assert.Equal(Vector2.Zero, stick.Value);
        isOpen = false;
        Host.Step(2);
        Assert.Equal(Vector2.UnitX, stick.Value);
    }

    [Fact]
    public void AFieldKeepsWhatIsTypedWhileItsValueCannotFollow()
    {
        float value = 5;
        string shown = "";
        Tool(() =>
        {
            shown = Gui.TextArea(value.ToString(CultureInfo.InvariantCulture), width: 200);
            // An unreadable text gives 0, so after "-" the next frame hands "0" to the field. It
            // must keep the typed text while it is edited, or no negative number could be entered.
            value = float.TryParse(shown, NumberStyles.Any, CultureInfo.InvariantCulture, out float parsed) ? parsed : 0;
        });
        Click(100, 10);
        Key(KeyCode.Backspace);
        Assert.True(Gui.WantsKeyboard);
        Type("-");
        Assert.Equal(("-", 0f), (shown, value));
        Type("2.5");
        Assert.Equal(-2.5f, value);

        // The field still has the keyboard, so the game must not see W. After the click outside,
        // the same held key counts again.
        Host.Input.Key(KeyCode.W, true);
        Host.Step();
        Assert.Equal((false, 0f), (Input.KeyHeld(KeyCode.W), Input.RawAxis("Vertical")));
        Click(300, 300);
        Host.Step();
        Assert.Equal((true, 1f), (Input.KeyHeld(KeyCode.W), Input.RawAxis("Vertical")));
        Assert.Equal("-2.5", shown);
    }

    [Theory]
    [InlineData(KeyCode.Return)]
    [InlineData(KeyCode.KeypadEnter)]
    public void EnterEndsTheEditingAndAddsNoLine(KeyCode enter)
    {
        string text = "";
        Tool(() => text = Gui.TextArea(text, width: 200));
        Click(100, 10);
        Type("money");
        Key(enter);
        Host.Step();
        Assert.Equal(("money", false), (text, Gui.WantsKeyboard));
    }

    [Fact]
    public void TextsOfAnyAlphabetAreCutAndPasted()
    {
        string text = "Привет ";
        Tool(() => text = Gui.TextArea(text, width: 200));
        Click(100, 10);
        // Control stays down from here on, so that A, X and V select, cut and paste. The second
        // paste shows that the first one leaves the clipboard as it was.
        Host.Input.Key(KeyCode.LeftControl, true);
        Key(KeyCode.A);
        Key(KeyCode.X);
        Assert.Equal("", text);
        Key(KeyCode.V);
        Key(KeyCode.V);
        Assert.Equal("Привет Привет ", text);
    }

    [Fact]
    public void ScrollingStopsAtTheEndAndHiddenRowsCannotBePressed()
    {
        // Starts above the content; drawing must bring it back to zero.
        var position = new Vector2(0, -50);
        int last = -1;
        Tool(() =>
        {
            using (Gui.Area(new Rect(0, 0, 300, 200)))
            using (Gui.Scroll(ref position))
            {
                for (int i = 0; i < 20; i++)
                {
                    if (Gui.Button("row", Square))
                        last = i;
                }
            }
        });
        Assert.Equal(default, position);
        // Row 5 would lie at 220 to 260, but the area ends at 200.
        Click(20, 230);
        Assert.Equal(-1, last);
        Host.Input.Pointer(Pixel(20, 100));
        Host.Input.Wheel(-100);
        Host.Step();
        // 20 rows of 44 pixels, less the gap after the last, are 876 high. 200 of them are
        // visible, so scrolling ends at 676.
        Assert.Equal(new Vector2(0, 20 * 44 - 4 - 200), position);
        // 190 + 676 = 866, which is within the last row's 836 to 876.
        Click(20, 190);
        Assert.Equal(19, last);
    }

    /// <summary>The button that opens the tools is there in each frame of a development build.</summary>
    [Fact]
    public void AButtonThatRestsAllocatesNothing()
    {
        // Read once, since Square builds a new style at each reading and the measured frames must
        // allocate nothing.
        GuiStyle style = Square;
        Tool(() => Gui.Button("debug", style));
        Host.Step(60);
        Assert.Equal(0, Garbage.Of(() => Host.Step(60)));
    }

    [Fact]
    public void AFlexibleSpacePushesToTheEndOfTheRow()
    {
        int presses = 0;
        Tool(() =>
        {
            using (Gui.Area(new Rect(100, 0, 400, 100)))
            using (Gui.Row())
            {
                Gui.Button("left", Square);
                Gui.FlexibleSpace();
                if (Gui.Button("right", Square))
                    presses++;
            }
        });
        // The area runs from 100 to 500, so the right button lies at 460 to 500. Without the space
        // it would start at 144 and this click would miss it.
        Click(480, 20);
        Assert.Equal(1, presses);
    }

    private static GuiStyle Square => new(Gui.ButtonStyle) { FixedWidth = 40, FixedHeight = 40 };

    /// <summary>Two frames show it: what is aligned to the end knows its place from the frame before.</summary>
    private void Tool(Action draw)
    {
        new SceneObject("Tool").AddComponent<GuiTool>().Draw = draw;
        Host.Step(2);
    }

    /// <summary>From the upper left corner.</summary>
    private static Vector2 Pixel(float x, float y) => new(x, Screen.Height - 1 - y);

    private void Click(float x, float y)
    {
        Press(x, y);
        Release();
    }

    private void Press(float x, float y)
    {
        Host.Input.Pointer(Pixel(x, y));
        Host.Input.Button(0, true);
        Host.Step();
    }

    /// <summary>
    /// Releases where the pointer was last, so a test can move it between Press and this.
    /// </summary>
    private void Release()
    {
        Host.Input.Button(0, false);
        Host.Step();
    }

    /// <summary>
    /// The frame after the release lets the same key go down anew, as when V is pressed twice.
    /// </summary>
    private void Key(KeyCode key)
    {
        Host.Input.Key(key, true);
        Host.Step();
        Host.Input.Key(key, false);
        Host.Step();
    }

    private void Type(string text)
    {
        // The first frame takes the text in; the second hands the field the value that came of it.
        Host.Input.Text(text);
        Host.Step(2);
    }
}

public sealed class GuiTool : Component
{
    public Action? Draw { get; set; }

    /// <summary>
    /// Draws nothing until Draw is set, which Tool does after adding the component.
    /// </summary>
    protected internal override void OnGui() => Draw?.Invoke();
}
