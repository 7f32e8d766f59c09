using System.Diagnostics;

namespace Engine;

/// <summary>Limits the frame rate to that of the display or to the game's own limit, and measures the time between frames.</summary>
sealed class FramePacer(Window window)
{
    /// <summary>Frames per second while the window is minimised. The game still loads, plays sound and keeps its connection.</summary>
    const float MinimisedRate = 20;

    /// <summary>Frames per second while the player uses another program.</summary>
    const float BackgroundRate = 30;

    long _last = Stopwatch.GetTimestamp();

    /// <summary>The current limit, in frames per second.</summary>
    public float Rate
    {
        get
        {
            if (window.IsMinimised)
                return MinimisedRate;
            // Some drivers ignore vertical synchronisation. This limit is 10 % above the rate of the display, so that it has no effect with other drivers.
            float rate = window.FrameRateLimit > 0 ? window.FrameRateLimit : window.RefreshRate * 1.1f;
            return window.IsInBackground ? Math.Min(rate, BackgroundRate) : rate;
        }
    }

    /// <summary>Waits until the next frame may begin, and returns the seconds since the last one.</summary>
    public double Next()
    {
        double left = 1 / Rate - Stopwatch.GetElapsedTime(_last).TotalSeconds;
        if (left > 0)
            SDL.SDL3.SDL_DelayPrecise((ulong)(left * 1e9));
        long now = Stopwatch.GetTimestamp();
        double seconds = Stopwatch.GetElapsedTime(_last, now).TotalSeconds;
        _last = now;
        return seconds;
    }
}
