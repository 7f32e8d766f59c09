namespace Engine;

/// <summary>Handle of a routine started with <see cref="Component.StartRoutine"/>. The default value is a routine that has ended.</summary>
public readonly struct Routine
{
    readonly RunningRoutine? _running;

    internal Routine(RunningRoutine running) => _running = running;

    public bool IsRunning => _running is { HasEnded: false };
    public void Stop() => _running?.Stop();
}
