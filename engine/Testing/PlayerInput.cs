using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Testing;

/// <summary>Simulates a player's input. The events go through the system's own queue, like real ones.</summary>
sealed unsafe class PlayerInput(Window window) : IDisposable
{
    readonly List<nint> _texts = [];

    /// <summary>The time at which the next input happens, in seconds on the app's clock.</summary>
    public double Now { get; set; }

    public ulong SystemTime => (ulong)(Now * 1e9);

    public void Move(Vector2 point)
    {
        var at = ToWindow(point);
        Push(new() { motion = { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, windowID = Id, x = at.X, y = at.Y } });
    }

    public void Button(Vector2 point, MouseButton button, bool down)
    {
        var at = ToWindow(point);
        Push(new()
        {
            button =
            {
                type = down ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP,
                windowID = Id,
                button = (byte)(button switch
                {
                    MouseButton.Left => SDLButton.SDL_BUTTON_LEFT,
                    MouseButton.Right => SDLButton.SDL_BUTTON_RIGHT,
                    _ => SDLButton.SDL_BUTTON_MIDDLE,
                }),
                down = down,
                clicks = 1,
                x = at.X,
                y = at.Y,
            },
        });
    }

    /// <summary>Puts a finger on the screen, moves it or lifts it.</summary>
    /// <param name="what">The type of event: finger down, finger motion or finger up.</param>
    /// <param name="finger">The number of the finger, starting at 1.</param>
    /// <param name="point">The finger's screen position, in pixels from the bottom left.</param>
    public void Finger(SDL_EventType what, int finger, Vector2 point)
    {
        var at = ToWindow(point) / window.Size;
        Push(new() { tfinger = { type = what, windowID = Id, fingerID = (SDL_FingerID)finger, x = at.X, y = at.Y } });
    }

    public void Scroll(Vector2 point, float notches)
    {
        var at = ToWindow(point);
        Push(new() { wheel = { type = SDL_EventType.SDL_EVENT_MOUSE_WHEEL, windowID = Id, y = notches, mouse_x = at.X, mouse_y = at.Y } });
    }

    /// <param name="key">The key.</param>
    /// <param name="down">Whether the key is pressed or released.</param>
    /// <param name="control">Whether the event says that Ctrl is down. <see cref="Input.IsDown(Engine.Key)"/> doesn't depend on that.</param>
    /// <param name="isRepeat">Whether the system repeats the key because the player holds it down.</param>
    public void Key(Key key, bool down, bool control = false, bool isRepeat = false) => Push(new()
    {
        key =
        {
            type = down ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP,
            windowID = Id,
            key = KeyTable.ToSystem(key),
            mod = control ? SDL_Keymod.SDL_KMOD_LCTRL : 0,
            down = down,
            repeat = isRepeat,
        },
    });

    public void Text(string text) => Push(new() { text = { type = SDL_EventType.SDL_EVENT_TEXT_INPUT, windowID = Id, text = Keep(text) } });

    /// <summary>Changes the unfinished text of an input method.</summary>
    public void Compose(string text, int caret) =>
        Push(new() { edit = { type = SDL_EventType.SDL_EVENT_TEXT_EDITING, windowID = Id, text = Keep(text), start = caret } });

    /// <summary>Drops a file or a link on the window.</summary>
    public void Drop(string dropped) => Push(new() { drop = { type = SDL_EventType.SDL_EVENT_DROP_FILE, windowID = Id, data = Keep(dropped) } });

    public void Window(SDL_EventType type) => Push(new() { window = { type = type, windowID = Id } });

    public void Resize(int width, int height) => SDL_SetWindowSize(window.Native, width, height);

    public void Dispose()
    {
        foreach (nint text in _texts)
            Marshal.FreeCoTaskMem(text);
    }

    /// <summary>Copies a text for an event. The queue stores only its address, so the copy stays in memory until the test ends.</summary>
    byte* Keep(string text)
    {
        nint copy = Marshal.StringToCoTaskMemUTF8(text);
        _texts.Add(copy);
        return (byte*)copy;
    }

    SDL_WindowID Id => SDL_GetWindowID(window.Native);

    Vector2 ToWindow(Vector2 point) => new(point.X, window.Size.Y - point.Y);

    void Push(SDL_Event e)
    {
        e.common.timestamp = SystemTime;
        SDL_PushEvent(&e);
    }
}
