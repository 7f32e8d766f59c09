namespace Corvane.Farm;

/// <summary>Watches a single recipe and says when it has come to its next stage.</summary>
sealed class Growth(Func<RecipeHostSingle?> host, Action onStage)
{
    Timer? _timer;

    /// <summary>From 0 to 1.</summary>
    public float Progress => host() switch
    {
        null or { IsEmpty: true } => 0,
        { Duration.IsZero: true } => 1,
        var running => Math.Clamp((GameTime.time - running.Start) / running.Duration, 0, 1),
    };

    /// <summary>From 1 while it is young to <paramref name="last"/> when it is ready, and only then.</summary>
    public int GetStage(int last) => host() is { IsEmpty: false } running
        ? running.Finished ? last : 1 + (int)Math.Clamp(Progress * (last - 1), 0, last - 2)
        : 0;

    /// <summary>The recipe may be another one.</summary>
    public void Follow()
    {
        Stop();
        if (host() is { IsEmpty: false, Finished: false })
            _timer = Timer.SetInterval(Check, Duration.Zero);
    }

    public void Stop() => _timer?.Stop();

    void Check()
    {
        onStage();
        if (host() is not { IsEmpty: false, Finished: false })
            Stop();
    }
}
