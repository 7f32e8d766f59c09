using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Dates the pointer's events on X11 by when they happened. SDL dates them there by when it has read them, which a slow frame does late.</summary>
/// <remarks>Some window managers pass each press on twice. The second one is left out.</remarks>
static unsafe class X11EventTimes
{
    const int FirstOfWheel = 4, LastOfWheel = 7;

    // SDL calls back without an object, so the state is static.
    static ulong s_latest;
    static long s_offset;
    static (nuint Time, int Button) s_lastPress;

    /// <summary>Does nothing on other displays, where SDL's dates are right.</summary>
    public static void Start()
    {
        if (SDL_GetCurrentVideoDriver() != "x11")
            return;
        s_latest = 0;
        s_offset = long.MaxValue;
        SDL_SetX11EventHook(&Read, 0);
        SDL_AddEventWatch(&Date, 0);
    }

    /// <summary>SDL is about to make its own events of this one.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Read(nint _, nint e)
    {
        var (milliseconds, pressed) = *(int*)e switch
        {
            XEvent.ButtonPress => (((XEvent*)e)->Time, ((XEvent*)e)->Button),
            XEvent.ButtonRelease or XEvent.MotionNotify => (((XEvent*)e)->Time, 0),
            XEvent.Generic when ((XCookie*)e)->Data is var data && data != null => (data->Time, data->Kind == XInputEvent.ButtonPress ? data->Button : 0),
            _ => (0u, 0),
        };
        if (milliseconds == 0)
            return true;
        // The wheel's notches count as buttons, too, and many come at once.
        if (pressed is not (0 or >= FirstOfWheel and <= LastOfWheel))
        {
            if (s_lastPress == (milliseconds, pressed))
                return false;
            s_lastPress = (milliseconds, pressed);
        }
        // The server counts from another moment. The event that was read the soonest tells how far the two lie apart.
        long time = (long)milliseconds * 1_000_000;
        s_offset = Math.Min(s_offset, (long)SDL_GetTicksNS() - time);
        s_latest = (ulong)Math.Max(1, time + s_offset);
        return true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Date(nint _, SDL_Event* e)
    {
        if (s_latest != 0 && e->Type is SDL_EventType.SDL_EVENT_MOUSE_MOTION or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP)
            e->common.timestamp = s_latest;
        return true;
    }

    /// <summary>How the system lays out events of buttons and moves.</summary>
    [StructLayout(LayoutKind.Sequential)]
    readonly struct XEvent
    {
        public const int ButtonPress = 4, ButtonRelease = 5, MotionNotify = 6, Generic = 35;

        readonly int _type;
        readonly nuint _serial;
        readonly int _isSent;
        readonly nint _display, _window, _root, _subwindow;
        public readonly nuint Time;
        readonly int _x, _y, _rootX, _rootY;
        readonly uint _state;
        public readonly int Button;
    }

    /// <summary>An event of an extension. The one that SDL listens to is that for input.</summary>
    [StructLayout(LayoutKind.Sequential)]
    readonly struct XCookie
    {
        readonly int _type;
        readonly nuint _serial;
        readonly int _isSent;
        readonly nint _display;
        readonly int _extension, _kind;
        readonly uint _number;
        public readonly XInputEvent* Data;
    }

    [StructLayout(LayoutKind.Sequential)]
    readonly struct XInputEvent
    {
        public const int ButtonPress = 4;

        readonly int _type;
        readonly nuint _serial;
        readonly int _isSent;
        readonly nint _display;
        readonly int _extension;
        public readonly int Kind;
        public readonly nuint Time;
        readonly int _device, _source;
        public readonly int Button;
    }
}
