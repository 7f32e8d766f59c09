namespace Corvane.Farm;

/// <summary>Watches a single recipe and tells once a second that it has gone on.</summary>
sealed class Growth(Func<RecipeHostSingle?> host, Action onProgress)
{
    Action? _stop;

    /// <summary>From 0 to 1. Only what is ready reaches the end.</summary>
    public float Progress => host() switch
    {
        null or { IsEmpty: true } => 0,
        { Finished: true } => 1,
        var running => Math.Clamp((GameTime.time - running.Start) / running.Duration, 0, MathF.BitDecrement(1)),
    };

    /// <summary>The recipe may be another one.</summary>
    public void Follow()
    {
        Stop();
        if (host() is { IsEmpty: false, Finished: false })
            _stop = VornSchedule.EachSecond(Check);
    }

    public void Stop()
    {
        _stop?.Invoke();
        _stop = null;
    }

    void Check()
    {
        if (host() is not { IsEmpty: false, Finished: false })
            Stop();
        onProgress();
    }
}
