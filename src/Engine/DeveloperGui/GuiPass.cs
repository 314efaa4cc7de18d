using System.Numerics;
using ImGuiNET;

namespace Quarn.Engine;

/// <summary>
/// The developer GUI of the running host. Once a frame it calls OnGui of each component and gathers what they draw. Layout and presses are our own;
/// ImGui edits texts and keeps the draw lists. Its context is process-wide, so it is destroyed with the host.
/// </summary>
internal sealed unsafe class GuiPass : IDisposable
{
    private const ImGuiWindowFlags WholeScreen = ImGuiWindowFlags.NoDecoration | ImGuiWindowFlags.NoBackground | ImGuiWindowFlags.NoMove
        | ImGuiWindowFlags.NoSavedSettings | ImGuiWindowFlags.NoNav | ImGuiWindowFlags.NoScrollWithMouse;

    private static readonly Action<Component> CallOnGui = static component => component.OnGui();
    private static GuiPass? kept;

    private GuiPainter? painter;
    private int component;
    private bool hasClip, hadArea, hasArea;

    private GuiPass()
    {
        ImGui.CreateContext();
        var io = ImGui.GetIO();

        // Else it writes its settings into the working folder.
        io.NativePtr->IniFilename = null;
        io.NativePtr->LogFilename = null;
        io.BackendFlags |= ImGuiBackendFlags.RendererHasVtxOffset;
        io.ConfigInputTrickleEventQueue = false;
        GuiClipboard.Connect(io);
        var style = ImGui.GetStyle();
        style.WindowPadding = default;
        style.WindowBorderSize = style.ChildBorderSize = style.FrameBorderSize = 0;
        style.WindowMinSize = Vector2.One;
        style.ScrollbarSize = 10;
    }

    /// <summary>The pass while a component's OnGui runs; otherwise null.</summary>
    public static GuiPass? Current { get; private set; }

    public static bool WantsPointer => kept is { Pointer.IsOwned: true };

    public static bool WantsKeyboard => kept is { Fields.IsEditing: true };

    /// <summary>Whether the last pass drew an area. A tool is in use then, and the player's joystick is ignored.</summary>
    public static bool IsAreaOpen => kept is { hadArea: true };

    public GuiLayout Layout { get; } = new();

    public GuiPointer Pointer { get; } = new();

    public GuiFields Fields { get; } = new();

    public ImDrawListPtr Drawing { get; private set; }

    /// <summary>Runs the pass; called in the frame's Gui stage.</summary>
    public static void Run()
    {
        if (kept == null && Callbacks.Guis.Count == 0)
            return;
        kept ??= new GuiPass();
        kept.Begin();
        try
        {
            foreach (var component in Callbacks.Guis)
                kept.Call(component);
        }
        finally
        {
            // ImGui ends the process at a frame that was begun twice.
            kept.End();
        }
    }

    /// <summary>Decides who gets the pointer, as soon as the input of a frame is known.</summary>
    public static void FollowPointer() => kept?.Pointer.Follow();

    public void AreaOpened() => hasArea = true;

    /// <summary>Opens a group; its scope closes it.</summary>
    public GuiScope Scope() => new(Layout.Depth, component);

    /// <summary>Closes the groups above the depth, unless the OnGui of the component that opened them has already returned.</summary>
    public void Close(int depth, int openedBy)
    {
        if (openedBy != component)
            return;
        while (Layout.Depth > depth)
            Layout.Close();
        ApplyClip();
    }

    /// <summary>Sets the clip rectangle. Call it whenever another group has become the innermost one.</summary>
    public void ApplyClip()
    {
        if (hasClip)
            ImGui.PopClipRect();
        var clip = Layout.Clip;
        ImGui.PushClipRect(new Vector2(clip.X, clip.Y), new Vector2(clip.Right, clip.Top), false);
        hasClip = true;
    }

    public void Dispose()
    {
        painter?.Dispose();
        Fields.Dispose();
        ImGui.DestroyContext();
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        kept?.Dispose();
        (kept, Current) = (null, null);
    }

    private void Begin()
    {
        Fields.BeginPass();
        Pointer.BeginPass();
        GuiIndex.BeginPass();
        var io = ImGui.GetIO();
        io.DisplaySize = new Vector2(Screen.Width, Screen.Height);
        io.DeltaTime = Time.UnscaledDeltaTime;
        io.AddMousePosEvent(Pointer.Position.X, Pointer.Position.Y);
        io.AddMouseButtonEvent(0, Pointer.IsDown);
        io.AddMouseWheelEvent(0, Input.Device.Wheel);
        GuiKeys.Feed(io);
        ImGui.NewFrame();
        ImGui.SetNextWindowPos(default);
        ImGui.SetNextWindowSize(io.DisplaySize);
        ImGui.Begin("Developer GUI", WholeScreen);
        Drawing = ImGui.GetWindowDrawList();
        Drawing.PushTextureID(GuiPainter.Glyphs);
    }

    private void Call(Component drawn)
    {
        component = drawn.InstanceId;
        var screen = new Rect(0, 0, Screen.Width, Screen.Height);
        Layout.OpenArea(component, screen, screen);
        ApplyClip();
        Current = this;
        Callbacks.Call(drawn, ComponentCallbacks.OnGui, CallOnGui);
        Current = null;

        // Whoever threw has left groups open.
        while (Layout.Depth > 0)
            Layout.Close();
        component = 0;
    }

    private void End()
    {
        if (hasClip)
            ImGui.PopClipRect();
        hasClip = false;
        Drawing.PopTextureID();
        ImGui.End();
        ImGui.Render();
        (hadArea, hasArea) = (hasArea, false);
        Pointer.EndPass();
        Fields.EndPass();
        if (!Graphics.IsDrawing)
            return;
        if (painter is not { IsUsable: true })
            painter = new GuiPainter();
        painter.Draw(ImGui.GetDrawData(), Fields.Letters);
    }
}
