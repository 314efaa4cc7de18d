/*
 * Runs a real window host through SDL and feeds it events and virtual gamepads, to check drawing,
 * input, sound and shutdown. The constructor sets the SDL hints before it starts the host, since
 * SDL reads them as it starts up; Dispose takes them back and fails the test if errors were
 * logged. host.Run calls its callback frame by frame and returns the exit code. What a callback
 * changes shows in a later call, so the tests note what they see first and change something after.
 */
using System.Numerics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Quarn.Engine.Tests.Hosting;

/// <summary>A real window, which on Linux needs no display.</summary>
public sealed class WindowTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quarn-").FullName;
    private readonly WindowHost host;

    public WindowTests()
    {
        // The offscreen driver needs EGL. Other systems always have a display.
        if (OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        // The window may lack the focus, and SDL would then drop the gamepads' events.
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1"u8);
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        host = Start();
    }

    public void Dispose()
    {
        // Copied before the host goes but asserted last, so that a test with faults still removes
        // its folder and hints.
        var faults = EngineConsole.RecentLines().Where(line => line.Kind is LogKind.Error or LogKind.Exception).ToArray();
        host.Dispose();
        SDL_ResetHint(SDL_HINT_VIDEO_DRIVER);
        SDL_ResetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS);
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        Directory.Delete(folder, recursive: true);
        Assert.Empty(faults);
    }

    [Fact]
    public void AWindowRunsTheSameGameAndEndsWithItsExitCode()
    {
        // More frames than it takes to warm up all shaders, which must leave no trace in any of them.
        const int frames = 20;
        string picture = Path.Combine(folder, "last.png");
        // The 1000 is only a limit, in case the quit does not work: Quit ends the run at frame 20.
        int exitCode = host.Run(1000, () =>
        {
            Assert.InRange(Time.UnscaledDeltaTime, 0.0001f, 0.1f);
            host.SaveScreenshot(picture);
            using var pixels = SKBitmap.Decode(picture);
            Assert.Equal((90, 160), (pixels.Width, pixels.Height));
            // A single distinct colour means that nothing but the red background reached the
            // picture.
            Assert.Equal([SKColors.Red], pixels.Pixels.Distinct());
            if (Time.FrameCount == frames)
                Application.Quit(7);
        });
        Assert.Equal((7, frames), (exitCode, Time.FrameCount));
    }

    [Fact]
    public void AHostThatIsDisposedTwiceLeavesTheNextOneAlone()
    {
        host.Dispose();
        using WindowHost next = Start();
        host.Dispose();
        // A run that ends at its frame limit returns 0. The second disposal of the old host must
        // not have shut down SDL, which both share.
        Assert.Equal(0, next.Run(2));
        Assert.NotEqual(default, SDL_WasInit(SDL_InitFlags.SDL_INIT_GAMEPAD));
    }

    /// <summary>Errors fail each test here.</summary>
    [Fact]
    public void ShadersStillWarmUpWhenTheLastPicturesLightHasGone()
    {
        var scene = new SceneObject("Scene");
        scene.AddComponent<Camera>();
        scene.AddComponent<Light>();
        // The first call destroys the camera and the light while shaders may still be warming up;
        // the later calls meet an object that is already gone.
        host.Run(20, () => EngineObject.DestroyNow(scene));
    }

    [Theory]
    [InlineData(SDL_Keycode.SDLK_Z, SDL_Scancode.SDL_SCANCODE_Y, KeyCode.Z)]
    [InlineData(SDL_Keycode.SDLK_RETURN, SDL_Scancode.SDL_SCANCODE_RETURN, KeyCode.Return)]
    [InlineData(SDL_Keycode.SDLK_F12, SDL_Scancode.SDL_SCANCODE_F12, KeyCode.F12)]
    [InlineData(SDL_Keycode.SDLK_LEFT, SDL_Scancode.SDL_SCANCODE_LEFT, KeyCode.Left)]
    [InlineData((SDL_Keycode)'ě', SDL_Scancode.SDL_SCANCODE_2, KeyCode.Alpha2)]
    [InlineData((SDL_Keycode)'ц', SDL_Scancode.SDL_SCANCODE_W, KeyCode.W)]
    public unsafe void AKeyIsKnownByItsLabelOrElseByItsPlace(SDL_Keycode key, SDL_Scancode place, KeyCode expected)
    {
        // The label Z at the place of Y gives Z. The letter 'ě' has no key code of its own, so its
        // place, the 2, decides.
        var press = new SDL_Event();
        (press.key.type, press.key.key, press.key.scancode, press.key.down) = (SDL_EventType.SDL_EVENT_KEY_DOWN, key, place, true);
        Sdl.Check(SDL_PushEvent(&press));

        var pressed = new List<KeyCode>();
        // Enum.GetValues repeats a value that has several names, hence Distinct. One entry after
        // two frames also shows that the key went down in just one of them.
        host.Run(2, () => pressed.AddRange(Enum.GetValues<KeyCode>().Distinct().Where(Input.KeyWentDown)));
        Assert.Equal([expected], pressed);
    }

    [Fact]
    public void ADesktopRefusesJavaCalls() =>
        Assert.Throws<PlatformNotSupportedException>(() => Device.JavaBridge.OpenClass("java.lang.System"));

    [Fact]
    public unsafe void TheFirstGamepadSteersAndTheNextOneWhenItIsPulled()
    {
        SDL_Joystick* first = PlugGamepad();
        SDL_Joystick* second = PlugGamepad();
        Action[] actions =
        [
            () =>
            {
                // SDL counts down as positive, so this is fully up and is seen as +Y in the next
                // call.
                SDL_SetJoystickVirtualAxis(first, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, -short.MaxValue);
                // About 3 percent of the range. It counts as rest once this gamepad takes over,
                // hence the zero in the third place.
                SDL_SetJoystickVirtualAxis(second, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, 1000);
            },
            () => SDL_DetachVirtualJoystick(SDL_GetJoystickID(first)),
            () => SDL_SetJoystickVirtualAxis(second, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, short.MaxValue),
        ];
        var seen = new List<Vector2>();
        host.Run(actions.Length + 1, () =>
        {
            seen.Add(Input.Stick);
            // The action runs after the stick is noted, so its effect is the next entry. The
            // fourth call finds no action and only looks.
            actions.ElementAtOrDefault(seen.Count - 1)?.Invoke();
        });
        Assert.Equal([default, Vector2.UnitY, default, -Vector2.UnitY], seen);
    }

    [Fact]
    public void TheSoundDeviceIsClosedWhileMinimisedAndOpensAgain()
    {
        var isOpen = new List<bool>();
        host.Run(2, () =>
        {
            Note();
            if (isOpen.Count > 1)
                return;
            host.Input.Minimise(true);

            // The game notices it in the next frame, and this runs in the one after that.
            MainThread.Post(() => MainThread.Post(() =>
            {
                Note();
                host.Input.Minimise(false);
            }));
        });
        // The callback notes the first and the last value and the post the middle one; the second
        // call comes only after the window is restored.
        Assert.Equal([true, false, true], isOpen);

        void Note() => isOpen.Add(SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) != 0);
    }

    [Fact]
    public unsafe void OnlyAGamepadInUseKeepsTheScreenOn()
    {
        SDL_Joystick* gamepad = PlugGamepad();
        var mayGoDark = new List<bool>();
        host.Run(6, () =>
        {
            mayGoDark.Add(SDL_ScreenSaverEnabled());

            // A stick trembles a little while nobody touches it.
            SDL_SetJoystickVirtualAxis(gamepad, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, mayGoDark.Count == 4 ? short.MaxValue : (short)(300 * mayGoDark.Count));
        });
        // The stick goes through 300, 600 and 900 of 32767 without effect. Full deflection is set
        // in the fourth call; the fifth still reads true, and the sixth sees the change.
        Assert.Equal([true, true, true, true, true, false], mayGoDark);
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(60, 2)]
    public unsafe void AClickThatIsToldTwiceCountsOnceAndADoubleClickTwice(ulong pauseMilliseconds, int presses)
    {
        // Two clicks of a press and a release each: events 0 and 1 share one time, 2 and 3 the
        // next.
        for (ulong i = 0; i < 4; i++)
        {
            var change = new SDL_Event();
            change.button.type = i % 2 == 0 ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP;
            (change.button.button, change.button.down) = (SDL_BUTTON_LEFT, i % 2 == 0);
            // In nanoseconds. i / 2 is a whole division and gives 0, 0, 1, 1. The time starts at 1
            // because SDL puts the current time in place of 0.
            change.button.timestamp = 1 + i / 2 * pauseMilliseconds * 1_000_000;
            Sdl.Check(SDL_PushEvent(&change));
        }

        int held = 0;
        // The button must count as held for one frame even when press and release arrive together.
        // The held frames are thus the clicks that counted: 1 for a pause of 1 millisecond, 2 for
        // 60.
        host.Run(5, () => held += Input.ButtonHeld(0) ? 1 : 0);
        Assert.Equal(presses, held);
    }

    /// <summary>
    /// The test of double disposal starts a second host with this once the first is disposed. The
    /// picture test relies on the size and the red background.
    /// </summary>
    private WindowHost Start() =>
        new(new HostOptions { GameAssemblies = [], DataFolder = folder, Width = 90, Height = 160, Background = new Color(1, 0, 0), Draw = true });

    private static unsafe SDL_Joystick* PlugGamepad()
    {
        // SDL recognises the struct by its size, given as the version. The host must be running by
        // now, as it starts SDL's gamepad support.
        var gamepad = new SDL_VirtualJoystickDesc
        {
            version = (uint)sizeof(SDL_VirtualJoystickDesc),
            type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
            naxes = (ushort)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_COUNT,
        };
        // Attaching only gives a number; the axes are set through the opened joystick, so it is
        // opened here. Check fails the test if that gives none.
        return Sdl.Check(SDL_OpenJoystick(SDL_AttachVirtualJoystick(&gamepad)));
    }
}
