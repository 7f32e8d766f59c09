/*
 * Translates the system's key codes to the engine's keys through one table, which is built once
 * and then only read. From looks a code up directly, and an unknown one gives the enum's 0, which
 * is Key.None. ToSystem searches the same table by value, so it is slower, and it throws for
 * Key.None, which has no entry.
 */
using System.Collections.Frozen;
using SDL;

namespace Engine;

/// <summary>Converts the system's key codes to the engine's keys and back.</summary>
static class KeyTable
{
    /// <summary>
    /// Several codes can share a key, and a frozen dictionary promises no order. So
    /// ToSystem(Key.Enter) may return the code of either Enter key.
    /// </summary>
    static readonly FrozenDictionary<SDL_Keycode, Key> Keys = Build().ToFrozenDictionary();

    /// <summary>Returns the key for a key code, or <see cref="Key.None"/> if the engine doesn't know it.</summary>
    public static Key From(SDL_Keycode code) => Keys.GetValueOrDefault(code);

    /// <summary>Returns the system's code for a key. Tests use it to simulate a player's keyboard.</summary>
    public static SDL_Keycode ToSystem(Key key) => Keys.First(pair => pair.Value == key).Key;

    static Dictionary<SDL_Keycode, Key> Build()
    {
        var keys = new Dictionary<SDL_Keycode, Key>
        {
            [SDL_Keycode.SDLK_ESCAPE] = Key.Escape,
            [SDL_Keycode.SDLK_AC_BACK] = Key.Escape,
            [SDL_Keycode.SDLK_RETURN] = Key.Enter,
            [SDL_Keycode.SDLK_KP_ENTER] = Key.Enter,
            [SDL_Keycode.SDLK_SPACE] = Key.Space,
            [SDL_Keycode.SDLK_TAB] = Key.Tab,
            [SDL_Keycode.SDLK_BACKSPACE] = Key.Backspace,
            [SDL_Keycode.SDLK_DELETE] = Key.Delete,
            [SDL_Keycode.SDLK_INSERT] = Key.Insert,
            [SDL_Keycode.SDLK_HOME] = Key.Home,
            [SDL_Keycode.SDLK_END] = Key.End,
            [SDL_Keycode.SDLK_PAGEUP] = Key.PageUp,
            [SDL_Keycode.SDLK_PAGEDOWN] = Key.PageDown,
            [SDL_Keycode.SDLK_LEFT] = Key.Left,
            [SDL_Keycode.SDLK_RIGHT] = Key.Right,
            [SDL_Keycode.SDLK_UP] = Key.Up,
            [SDL_Keycode.SDLK_DOWN] = Key.Down,
            [SDL_Keycode.SDLK_LSHIFT] = Key.Shift,
            [SDL_Keycode.SDLK_RSHIFT] = Key.Shift,
            [SDL_Keycode.SDLK_LCTRL] = Key.Control,
            [SDL_Keycode.SDLK_RCTRL] = Key.Control,
            [SDL_Keycode.SDLK_LALT] = Key.Alt,
            [SDL_Keycode.SDLK_RALT] = Key.Alt,
            [SDL_Keycode.SDLK_LGUI] = Key.Command,
            [SDL_Keycode.SDLK_RGUI] = Key.Command,
            [SDL_Keycode.SDLK_MINUS] = Key.Minus,
            [SDL_Keycode.SDLK_KP_MINUS] = Key.Minus,
            [SDL_Keycode.SDLK_EQUALS] = Key.Equal,
            [SDL_Keycode.SDLK_COMMA] = Key.Comma,
            [SDL_Keycode.SDLK_PERIOD] = Key.Period,
            [SDL_Keycode.SDLK_SLASH] = Key.Slash,
            [SDL_Keycode.SDLK_GRAVE] = Key.Backquote,
        };
        // Relies on both enums listing the letters without gaps: i = 2 maps SDLK_C to Key.C. A key
        // inserted between A and Z would shift all letters after it.
        for (uint i = 0; i < 26; i++)
            keys[SDL_Keycode.SDLK_A + i] = Key.A + (int)i;
        // Digits must stay consecutive, too. Those of the number pad have other codes and aren't
        // added, so From returns Key.None for them.
        for (uint i = 0; i < 10; i++)
            keys[SDL_Keycode.SDLK_0 + i] = Key.D0 + (int)i;
        // Stops at F12, the last function key in Key.
        for (uint i = 0; i < 12; i++)
            keys[SDL_Keycode.SDLK_F1 + i] = Key.F1 + (int)i;
        return keys;
    }
}
