namespace Corvane.World;

/// <summary>Lets the trail of an object begin a while after the object is shown.</summary>
public sealed class DelayedTrail : Component
{
    TrailRenderer? _trailRenderer;

    /// <summary>In seconds.</summary>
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
