namespace Engine;

/// <summary>Stops a routine started with <see cref="Component.StartRoutine"/>, or tells whether it is running. The default value counts as ended.</summary>
public readonly struct Routine
{
    readonly RunningRoutine? _running;

    internal Routine(RunningRoutine running) => _running = running;

    public bool IsRunning => _running is { HasEnded: false };
    public void Stop() => _running?.Stop();
}
