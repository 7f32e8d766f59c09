using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Dates the pointer's events on X11 by when they happened. SDL dates them there by when it has read them, which a slow frame does late.</summary>
/// <remarks>Each press and release comes twice there: from the mouse itself, and from the pointer that all mice move. SDL takes both, and where a window
/// manager holds the second press back until the first is over, they are two clicks. So those of the mouse itself are left out.</remarks>
static unsafe class X11EventTimes
{
    // SDL calls back without an object, so the state is static.
    static ulong s_latest;
    static long s_offset;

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
        if (*(int*)e == XEvent.Generic && ((XCookie*)e)->Data is var input && input != null && input->IsOfMouseItself)
            return false;
        long milliseconds = *(int*)e switch
        {
            XEvent.ButtonPress or XEvent.ButtonRelease or XEvent.MotionNotify => (long)((XEvent*)e)->Time,
            XEvent.Generic when ((XCookie*)e)->Data is var data && data != null => (long)data->Time,
            _ => 0,
        };
        if (milliseconds == 0)
            return true;
        // The server counts from another moment. The event that was read the soonest tells how far the two lie apart.
        long time = milliseconds * 1_000_000;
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
        const int ButtonPress = 4, ButtonRelease = 5, FirstOfWheel = 4, LastOfWheel = 7;

        readonly int _type;
        readonly nuint _serial;
        readonly int _isSent;
        readonly nint _display;
        readonly int _extension;
        readonly int _kind;
        public readonly nuint Time;
        readonly int _device, _source, _button;

        public bool IsOfMouseItself => _kind is ButtonPress or ButtonRelease && _device == _source && _button is not (>= FirstOfWheel and <= LastOfWheel);
    }
}
