using System.Diagnostics;

namespace Engine;

/// <summary>Keeps frames from running faster than the display or the game's own limit, and measures them.</summary>
sealed class FramePacer(Window window)
{
    /// <summary>A minimised game still loads, plays sound and keeps its connection.</summary>
    const float MinimisedRate = 20;

    /// <summary>While the player uses another program, which may cover the game.</summary>
    const float AsideRate = 30;

    long _last = Stopwatch.GetTimestamp();

    /// <summary>The most frames per second.</summary>
    public float Rate
    {
        get
        {
            if (window.IsMinimised)
                return MinimisedRate;
            // A driver may ignore vertical synchronisation. The small margin leaves the timing to those that don't.
            float rate = window.FrameRateLimit > 0 ? window.FrameRateLimit : window.RefreshRate * 1.1f;
            return window.IsAside ? Math.Min(rate, AsideRate) : rate;
        }
    }

    /// <summary>Sleeps if it is too early for the next frame, and gives the seconds since the last one.</summary>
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
