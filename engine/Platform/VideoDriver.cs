using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Starts the part of SDL that opens windows and reports input, with the driver that suits the window.</summary>
static class VideoDriver
{
    /// <returns>Whether the window must be hidden, because no driver of this system can draw without one.</returns>
    public static bool Start(WindowKind kind)
    {
        if (kind != WindowKind.Visible)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        // The driver "offscreen" draws with EGL, which Windows doesn't have. A hidden window replaces it there.
        bool mustHide = kind != WindowKind.Undrawn && OperatingSystem.IsWindows() && SDL_GetHint(SDL_HINT_VIDEO_DRIVER) == "offscreen";
        if (mustHide)
            SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "windows"u8, SDL_HintPriority.SDL_HINT_OVERRIDE);
        // Touches have their own events, and pens use those of the mouse. If SDL also reported touches as a mouse, or pens as touches, each tap
        // would count twice.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new PlatformNotSupportedException($"There is no display to open a window on: {SDL_GetError()}.");

        // Later windows in this process may need another driver.
        if (mustHide)
            SDL_ResetHint(SDL_HINT_VIDEO_DRIVER);
        X11EventTimes.Start();
        return mustHide;
    }

    public static void Stop() => SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
}
