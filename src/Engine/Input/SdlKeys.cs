/*
 * Turns SDL's key data into KeyCode values by two routes, both pure functions without state. Of
 * starts from the character or named key that the layout yields: named keys are matched one by
 * one, F1 to F12 by their distance from F1, and values from 1 to 255 are cast as they are.
 * Whatever remains goes to AtPlace, which looks only at the physical position and knows letters,
 * digits and arrows; other positions become KeyCode.None.
 */
using SDL;

namespace Quarn.Engine;

/// <summary>Maps SDL's keycodes and scancodes to <see cref="KeyCode"/>.</summary>
internal static class SdlKeys
{
    /// <summary>
    /// The cast up to this value needs KeyCode to number these characters as SDL does. "ě" is 283,
    /// above the limit, so its position decides: the US "2" key, Alpha1 + 1.
    /// </summary>
    private const int LastPlainCharacter = 0xff;

    /// <summary>The key in the player's keyboard layout.</summary>
    public static KeyCode Of(SDL_Keycode key, SDL_Scancode place) => key switch
    {
        SDL_Keycode.SDLK_INSERT => KeyCode.Insert,
        SDL_Keycode.SDLK_HOME => KeyCode.Home,
        SDL_Keycode.SDLK_END => KeyCode.End,
        SDL_Keycode.SDLK_PAGEUP => KeyCode.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => KeyCode.PageDown,
        SDL_Keycode.SDLK_KP_ENTER => KeyCode.KeypadEnter,
        SDL_Keycode.SDLK_RSHIFT => KeyCode.RightShift,
        SDL_Keycode.SDLK_LSHIFT => KeyCode.LeftShift,
        SDL_Keycode.SDLK_RCTRL => KeyCode.RightControl,
        SDL_Keycode.SDLK_LCTRL => KeyCode.LeftControl,
        SDL_Keycode.SDLK_RALT or SDL_Keycode.SDLK_MODE => KeyCode.RightAlt,
        SDL_Keycode.SDLK_LALT => KeyCode.LeftAlt,
        SDL_Keycode.SDLK_UP => KeyCode.Up,
        SDL_Keycode.SDLK_DOWN => KeyCode.Down,
        SDL_Keycode.SDLK_LEFT => KeyCode.Left,
        SDL_Keycode.SDLK_RIGHT => KeyCode.Right,
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => KeyCode.F1 + (int)(key - SDL_Keycode.SDLK_F1),
        > 0 and <= (SDL_Keycode)LastPlainCharacter => (KeyCode)key,

        // Other characters have the numbers of our named keys: the Czech "ě" would be F2.
        _ => AtPlace(place),
    };

    /// <summary>The key at this physical position on a US keyboard.</summary>
    public static KeyCode AtPlace(SDL_Scancode place) => place switch
    {
        >= SDL_Scancode.SDL_SCANCODE_A and <= SDL_Scancode.SDL_SCANCODE_Z => KeyCode.A + (place - SDL_Scancode.SDL_SCANCODE_A),
        >= SDL_Scancode.SDL_SCANCODE_1 and <= SDL_Scancode.SDL_SCANCODE_9 => KeyCode.Alpha1 + (place - SDL_Scancode.SDL_SCANCODE_1),
        SDL_Scancode.SDL_SCANCODE_0 => KeyCode.Alpha0,
        SDL_Scancode.SDL_SCANCODE_UP => KeyCode.Up,
        SDL_Scancode.SDL_SCANCODE_DOWN => KeyCode.Down,
        SDL_Scancode.SDL_SCANCODE_LEFT => KeyCode.Left,
        SDL_Scancode.SDL_SCANCODE_RIGHT => KeyCode.Right,
        _ => KeyCode.None,
    };
}
