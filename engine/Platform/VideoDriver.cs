using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Starts the part of SDL that opens windows and reports input, with the driver that suits the window.</summary>
static class VideoDriver
{
    /// <summary>Starts the driver for a window of the given kind.</summary>
    /// <returns>Whether the window must be hidden, because no driver of this system can draw without one.</returns>
    public static bool Start(WindowKind kind)
    {
        // Touches have their own events, and pens use those of the mouse. If SDL also reported touches as a mouse, or pens as touches, each tap
        // would count twice.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0"u8);
        // Only tests and benchmarks open invisible windows, so this hint needn't be reset.
        if (kind != WindowKind.Visible)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);

        bool isDrawn = kind != WindowKind.Undrawn;
        bool mustHide = isDrawn && NeedsWindowToDraw();
        if (mustHide)
            StartForHiddenWindow();
        else
            StartVideo();
        // Has an effect only if the driver for X11 is already running.
        X11EventTimes.Start();
        return mustHide;
    }

    public static void Stop() => SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);

    /// <summary>Returns whether the selected driver can't draw here. The driver "offscreen" uses EGL for that, which Windows doesn't have.</summary>
    static bool NeedsWindowToDraw() => OperatingSystem.IsWindows() && SDL_GetHint(SDL_HINT_VIDEO_DRIVER) == "offscreen";

    /// <summary>Overrides the selected driver, but only for this start. Otherwise, later windows in this process couldn't select another one.</summary>
    static void StartForHiddenWindow()
    {
        SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "windows"u8, SDL_HintPriority.SDL_HINT_OVERRIDE);
        StartVideo();
        SDL_ResetHint(SDL_HINT_VIDEO_DRIVER);
    }

    static void StartVideo()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new PlatformNotSupportedException($"There is no display to open a window on: {SDL_GetError()}.");
    }
}
