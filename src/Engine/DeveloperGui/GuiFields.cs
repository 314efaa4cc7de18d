using System.Numerics;
using System.Text;
using ImGuiNET;

namespace Quarn.Engine;

/// <summary>
/// The text fields of the developer GUI. While one is edited it keeps its text as typed, since the caller may be unable to parse a lone "-".
/// </summary>
internal sealed unsafe class GuiFields : IDisposable
{
    private const int LongestText = 64 * 1024;

    private readonly GuiFonts fonts = new();
    private readonly byte[] buffer = new byte[LongestText];
    private int edited, nextEdited;

    public bool IsEditing => edited != 0;

    public Texture? Letters => fonts.Picture;

    public void BeginPass() => fonts.Bake();

    public void EndPass() => (edited, nextEdited) = (nextEdited, 0);

    public bool IsEdited(int id) => edited == id;

    public string Edit(int id, string text, Rect place, GuiStyle style, bool isOneLine)
    {
        var font = fonts.Find(style.TextSize, out float scale);
        float padding = isOneLine ? MathF.Max(0, (place.Height - font.FontSize * scale) / 2) : style.Padding.W;
        ImGui.PushID(id);
        ImGui.SetCursorScreenPos(new Vector2(place.X, place.Y));
        ImGui.PushFont(font);
        ImGui.SetWindowFontScale(scale);
        ImGui.PushStyleVar(ImGuiStyleVar.FramePadding, new Vector2(style.Padding.X, padding));
        ImGui.PushStyleColor(ImGuiCol.Text, GuiText.Packed(style.TextColor));
        ImGui.PushStyleColor(ImGuiCol.FrameBg, 0);
        Encoding.UTF8.GetEncoder().Convert(text, buffer.AsSpan(0, LongestText - 1), flush: true, out _, out int length, out _);
        buffer[length] = 0;

        // Enter ends the editing: most fields hold one line, and a break after it would spoil the value unseen.
        bool hasChanged;
        fixed (byte* typed = buffer, name = "\0"u8)
            hasChanged = ImGuiNative.igInputTextMultiline(name, typed, LongestText, place.Size, ImGuiInputTextFlags.CtrlEnterForNewLine, null, null) != 0;
        if (ImGui.IsItemActive())
            nextEdited = id;
        ImGui.PopStyleColor(2);
        ImGui.PopStyleVar();
        ImGui.SetWindowFontScale(1);
        ImGui.PopFont();
        ImGui.PopID();
        return hasChanged ? Encoding.UTF8.GetString(buffer.AsSpan(0, buffer.AsSpan().IndexOf((byte)0))) : text;
    }

    public void Dispose() => fonts.Dispose();
}
