/*
 * Copies the keyboard state and typed text of a frame into ImGui's input queue, so that its text
 * fields can be edited. GuiPass.Begin calls Feed before ImGui.NewFrame, which takes in the queue.
 * Keys and text go separately: key events move, delete or trigger shortcuts, while characters
 * insert.
 */
using ImGuiNET;

namespace Quarn.Engine;

/// <summary>Hands typed text and the keys that edit it to ImGui.</summary>
internal static class GuiKeys
{
    /// <summary>
    /// The letters serve shortcuts such as Ctrl+C; as text they arrive through TypedText.
    /// </summary>
    private static readonly (KeyCode Key, ImGuiKey Meaning)[] Editing =
    [
        (KeyCode.Backspace, ImGuiKey.Backspace), (KeyCode.Delete, ImGuiKey.Delete), (KeyCode.Return, ImGuiKey.Enter),
        (KeyCode.KeypadEnter, ImGuiKey.KeypadEnter), (KeyCode.Escape, ImGuiKey.Escape), (KeyCode.Insert, ImGuiKey.Insert),
        (KeyCode.Left, ImGuiKey.LeftArrow), (KeyCode.Right, ImGuiKey.RightArrow), (KeyCode.Up, ImGuiKey.UpArrow), (KeyCode.Down, ImGuiKey.DownArrow),
        (KeyCode.Home, ImGuiKey.Home), (KeyCode.End, ImGuiKey.End), (KeyCode.PageUp, ImGuiKey.PageUp), (KeyCode.PageDown, ImGuiKey.PageDown),
        (KeyCode.A, ImGuiKey.A), (KeyCode.C, ImGuiKey.C), (KeyCode.V, ImGuiKey.V), (KeyCode.X, ImGuiKey.X), (KeyCode.Y, ImGuiKey.Y), (KeyCode.Z, ImGuiKey.Z),
    ];

    public static void Feed(ImGuiIOPtr io)
    {
        io.AddKeyEvent(ImGuiKey.ImGuiMod_Ctrl, Input.Device.KeyHeld(KeyCode.LeftControl) || Input.Device.KeyHeld(KeyCode.RightControl));
        io.AddKeyEvent(ImGuiKey.ImGuiMod_Shift, Input.Device.KeyHeld(KeyCode.LeftShift) || Input.Device.KeyHeld(KeyCode.RightShift));
        // Released keys are sent too, or ImGui would go on treating them as held.
        foreach (var (key, meaning) in Editing)
            io.AddKeyEvent(meaning, Input.Device.KeyHeld(key));
        foreach (char character in Input.Device.TypedText)
            io.AddInputCharacterUTF16(character);
    }
}
