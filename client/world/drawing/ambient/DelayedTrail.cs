namespace Corvane.World;

/// <summary>Starts the trail of an object some time after the object appears.</summary>
public sealed class DelayedTrail : Component
{
    TrailRenderer? _trailRenderer;

    /// <summary>The time from the appearance of the object to the start of its trail, in seconds.</summary>
    public float delay { get; init; }

    protected override void OnEnable()
    {
        _trailRenderer ??= Object.Get<TrailRenderer>()!;
        StartRoutine(Begin(_trailRenderer));
    }

    IEnumerator<Wait> Begin(TrailRenderer trail)
    {
        trail.Clear();
        trail.Enabled = false;
        yield return Wait.Seconds(delay);
        trail.Enabled = true;
    }
}
