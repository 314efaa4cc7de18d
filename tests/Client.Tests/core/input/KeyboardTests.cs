/*
 * Presses and releases keys on the headless host and checks which events the KeyboardInputManager
 * raises, which modifiers it remembers and when hotkeys run. The constructor hooks handlers to its
 * events that write each one to told as text. A key change takes effect with the next Host.Step,
 * so each test steps after changing keys.
 */
using ObrelEngine.Infrastructure;

namespace Quarn.Client.Tests.Core;

public sealed class KeyboardTests : IDisposable
{
    private readonly Playground playground = new();
    private readonly KeyboardInputManager keyboard;
    private readonly List<string> told = [];

    public KeyboardTests()
    {
        keyboard = playground.permanent.GetSharedObject<KeyboardInputManager>();
        keyboard.ButtonPressed += (_, args) => told.Add($"{args.keyCode} down");
        keyboard.ButtonReleased += (_, args) => told.Add($"{args.keyCode} up");
        keyboard.ButtonAlphaPressed += (_, args) => told.Add($"{args.alpha} down");
        keyboard.ButtonAlphaReleased += (_, args) => told.Add($"{args.alpha} up");
    }

    public void Dispose()
    {
        // These switches are static and outlive the test, so both are put back for the tests that
        // follow.
        CompileConstants.EDITOR = CompileConstants.MOBILE = false;
        playground.Dispose();
    }

    /// <summary>
    /// Q, Alpha0 and Equals are told only with EDITOR set. The number keys come through the alpha
    /// events with a number from the table in place of the key's name, such as 12 for Equals.
    /// </summary>
    [Theory]
    [InlineData(KeyCode.Escape, false, "Escape down, Escape up")]
    [InlineData(KeyCode.Return, false, "Return down, Return up, Return up")] // once for itself, once for both kinds of Enter
    [InlineData(KeyCode.KeypadEnter, false, "Return up")]
    [InlineData(KeyCode.Q, false, "")]
    [InlineData(KeyCode.Alpha0, false, "")]
    [InlineData(KeyCode.Q, true, "Q down, Q up")]
    [InlineData(KeyCode.Alpha0, true, "0 down, 0 up")]
    [InlineData(KeyCode.Equals, true, "12 down, 12 up")]
    public void KeysAreToldByTheirTable(KeyCode key, bool editor, string expected)
    {
        CompileConstants.EDITOR = editor;
        keyboard.Model.allowHotkeyProcess = true;
        playground.host.Input.Key(key, true);
        // Two frames with the key held: the press must be told once, not once a frame.
        playground.host.Step(2);
        playground.host.Input.Key(key, false);
        playground.host.Step(2);
        Assert.Equal(expected, string.Join(", ", told));
    }

    [Fact]
    public void ModifiersAreKeptWhileTheServiceIsOn()
    {
        playground.host.Input.Key(KeyCode.RightShift, true);
        playground.host.Input.Key(KeyCode.LeftControl, true);
        playground.host.Step();
        Assert.True(PressedKey.Shift && PressedKey.Ctrl && keyboard.Model.Shift);
        Assert.False(PressedKey.Alt || PressedKey.Space);

        // A manager that is off no longer reads keys, so the release goes unnoticed and Shift
        // stays as it was.
        keyboard.Enable = false;
        playground.host.Input.Key(KeyCode.RightShift, false);
        playground.host.Step();
        Assert.True(PressedKey.Shift);
    }

    [Fact]
    public void HotkeysWorkOnTouchDevicesOnly()
    {
        var ran = 0;
        // Added before MOBILE is set, so it must be ignored for good, even when Escape is pressed
        // later. If it ran, the result would be 2.
        keyboard.AddHotkey(KeyCode.Escape, () => ran--);
        CompileConstants.MOBILE = true;
        // Adds what has been told so far: Escape down, Escape up and Tab down make 3. With Tab up
        // told first it would be 4.
        keyboard.AddHotkey(KeyCode.Tab, () => ran += told.Count);
        foreach (var key in new[] { KeyCode.Escape, KeyCode.Tab })
        {
            playground.host.Input.Key(key, true);
            playground.host.Step();
            playground.host.Input.Key(key, false);
            playground.host.Step();
        }

        // Runs before the release is told.
        Assert.Equal(3, ran);
    }
}
