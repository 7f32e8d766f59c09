using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Reads the system's events and passes them on in the order in which they happened.</summary>
/// <remarks>Open developer panels come first and can keep events for themselves.
/// <see cref="Input"/> is updated before <see cref="Pointers"/>, so that handlers of pointer events read its new state.</remarks>
sealed unsafe class EventQueue(AppHost host)
{
    readonly Input _input = host.Input;
    readonly Pointers _pointers = host.Pointers;
    readonly Window _window = host.Window;
    readonly TextInput _textInput = new(host.Window);
    readonly List<SDL_FingerID> _fingers = [];
    ulong _frameTime;

    /// <summary>Handles all events that have arrived since the last frame.</summary>
    /// <param name="frameTime">The time at which the frame began, on the clock that the system uses for its events.</param>
    public void HandleAll(ulong frameTime)
    {
        _frameTime = frameTime;
        _textInput.Serve(TextTarget);
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            try
            {
                Handle(e);
            }
            catch (Exception exception)
            {
                // The exception is only logged, because the next events must still be handled. Otherwise, the player's next click could be lost.
                Log.Exception(exception);
            }
        }
    }

    void Handle(in SDL_Event e)
    {
        _pointers.Now = TimeOf(e);
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                host.Quit(0);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Move(0, _window.ToPixels(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when ButtonOf(e.button) is { } button:
                Press(0, button, _window.ToPixels(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when ButtonOf(e.button) is { } button:
                Release(0, button, _window.ToPixels(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Scroll(_window.ToPixels(e.wheel.mouse_x, e.wheel.mouse_y), new(e.wheel.x, e.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                Press(TakeNumber(e.tfinger.fingerID), MouseButton.Left, PointOf(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION when NumberOf(e.tfinger.fingerID) is > 0 and var finger:
                Move(finger, PointOf(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP when NumberOf(e.tfinger.fingerID) is > 0 and var finger:
                _fingers[finger - 1] = default;
                Release(finger, MouseButton.Left, PointOf(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED or SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                _fingers.Clear();
                _input.ReleaseAll();
                _pointers.Cancel();
                _window.Handle(e);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                _pointers.Leave();
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                PressKey(e.key);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                host.Debug.Screen?.PressKey(KeyTable.From(e.key.key), down: false);
                _input.Release(KeyTable.From(e.key.key));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                TextTarget?.OnText(Marshal.PtrToStringUTF8((nint)e.text.text) ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                TextTarget?.OnComposing(Marshal.PtrToStringUTF8((nint)e.edit.text) ?? "", Math.Max(0, e.edit.start));
                break;
            case SDL_EventType.SDL_EVENT_DROP_FILE:
                host.Platform.ReceiveDrop(Marshal.PtrToStringUTF8((nint)e.drop.data) ?? "");
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED or SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED:
                host.Sound.ChangeDevice();
                break;
            default:
                _window.Handle(e);
                break;
        }
    }

    /// <summary>Returns the time of an event on the app's clock. It is never earlier than the last frame.</summary>
    double TimeOf(in SDL_Event e)
    {
        double now = host.Clock.Now, age = ((long)_frameTime - (long)e.common.timestamp) / 1e9;
        return Math.Clamp(now - age, Math.Max(_pointers.Now, now - host.Clock.RealDelta), now);
    }

    ITextTarget? TextTarget => host.Debug.Screen is { WantsText: true } screen ? screen : _input.TextTarget;

    void Move(int pointer, Vector2 position)
    {
        if (pointer == 0 && host.Debug.Screen?.Move(position) == true)
            return;
        _input.Move(pointer, position);
        _pointers.Move(pointer, position);
    }

    void Press(int pointer, MouseButton button, Vector2 position)
    {
        if (pointer == 0 && host.Debug.Screen?.Press(button, position) == true)
            return;
        _input.Press(pointer, button, position);
        _pointers.Press(pointer, button, position);
    }

    void Release(int pointer, MouseButton button, Vector2 position)
    {
        if (pointer == 0 && host.Debug.Screen?.Release(button) == true)
            return;
        _input.Release(pointer, button, position);
        _pointers.Release(pointer, button, position);
    }

    void Scroll(Vector2 position, Vector2 notches)
    {
        if (host.Debug.Screen?.Scroll(position, notches) == true)
            return;
        _input.Scroll(notches);
        _pointers.Wheel(position, notches);
    }

    /// <summary>Passes a key to the developer panels, then to the focused text field. If neither of them uses the key, the game gets it.</summary>
    void PressKey(in SDL_KeyboardEvent e)
    {
        var key = KeyTable.From(e.key);
        bool shift = (e.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0;
        bool control = (e.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0;
        if (host.Debug.Screen?.PressKey(key, down: true) != true && _input.TextTarget?.OnKey(key, shift, control) != true)
            _input.Press(key, e.repeat);
    }

    Vector2 PointOf(in SDL_TouchFingerEvent e) => new Vector2(e.x, 1 - e.y) * _window.Size;

    /// <summary>Returns the pointer number of a finger. 0 if the engine doesn't know the finger, for example because its gesture was cancelled.</summary>
    int NumberOf(SDL_FingerID finger) => _fingers.IndexOf(finger) + 1;

    /// <summary>Returns a pointer number for a new finger, starting at 1. Numbers of lifted fingers are used again.</summary>
    int TakeNumber(SDL_FingerID finger)
    {
        int free = _fingers.IndexOf(default);
        if (free < 0)
        {
            free = _fingers.Count;
            _fingers.Add(default);
        }
        _fingers[free] = finger;
        return free + 1;
    }

    static MouseButton? ButtonOf(in SDL_MouseButtonEvent e) => e.Button switch
    {
        SDLButton.SDL_BUTTON_LEFT => MouseButton.Left,
        SDLButton.SDL_BUTTON_RIGHT => MouseButton.Right,
        SDLButton.SDL_BUTTON_MIDDLE => MouseButton.Middle,
        _ => null,
    };
}
