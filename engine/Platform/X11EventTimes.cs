using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Corrects the times of mouse events on X11. SDL uses the time at which it reads an event, which is late if a frame was slow.</summary>
/// <remarks>On X11, each press and release arrives twice: from the mouse itself, and from the pointer that all mice move. If a window manager delays one of
/// the two events, SDL would report two clicks. So the events of the mouse itself are left out.</remarks>
static unsafe class X11EventTimes
{
    // The time of the last event, and the difference between SDL's clock and the X server's, in nanoseconds. Static, because SDL can only call static methods.
    static ulong s_latest;
    static long s_offset;

    /// <summary>Starts correcting the times. Does nothing on displays other than X11, for which SDL's times are correct.</summary>
    public static void Start()
    {
        if (SDL_GetCurrentVideoDriver() != "x11")
            return;
        s_latest = 0;
        s_offset = long.MaxValue;
        SDL_SetX11EventHook(&Read, 0);
        SDL_AddEventWatch(&Date, 0);
    }

    /// <summary>Remembers the time of each X11 event before SDL handles it. Returns false for duplicate presses and releases, which SDL then ignores.</summary>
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
        // The X server's clock started at another time than SDL's. The event that was read with the smallest delay shows the difference best.
        long time = milliseconds * 1_000_000;
        s_offset = Math.Min(s_offset, (long)SDL_GetTicksNS() - time);
        s_latest = (ulong)Math.Max(1, time + s_offset);
        return true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Date(nint _, SDL_Event* e)
    {
        if (s_latest != 0
            && e->Type is SDL_EventType.SDL_EVENT_MOUSE_MOTION or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP)
            e->common.timestamp = s_latest;
        return true;
    }

    /// <summary>The memory layout of an X11 event for a mouse button or a movement.</summary>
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

    /// <summary>The memory layout of a generic X11 event. Its data can only be an input event, because SDL requests no other generic events.</summary>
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
