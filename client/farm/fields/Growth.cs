namespace Corvane.Farm;

/// <summary>Calls back once a second while a recipe of a field or tree is running.</summary>
/// <param name="host">Returns the production of the building, or null if it isn't built.</param>
/// <param name="onProgress">Called once a second, and once more when the recipe has finished.</param>
sealed class Growth(Func<RecipeHostSingle?> host, Action onProgress)
{
    Action? _stop;

    /// <summary>The progress of the recipe, from 0 to 1. It is 1 only when the recipe has finished.</summary>
    public float Progress => host() switch
    {
        null or { IsEmpty: true } => 0,
        { Finished: true } => 1,
        var running => Math.Clamp((GameTime.time - running.Start) / running.Duration, 0, MathF.BitDecrement(1)),
    };

    /// <summary>Starts calling <c>onProgress</c> once a second if a recipe is running. Must be called again when another recipe has started.</summary>
    public void Start()
    {
        Stop();
        if (host() is { IsEmpty: false, Finished: false })
            _stop = VornSchedule.EachSecond(Check);
    }

    public void Stop() => Utils.Take(ref _stop)?.Invoke();

    void Check()
    {
        if (host() is not { IsEmpty: false, Finished: false })
            Stop();
        onProgress();
    }
}
