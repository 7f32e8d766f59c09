namespace Corvane;

/// <summary>A trajectory with a hop over most of the distance, then a slide that slows down.</summary>
public sealed class BounceTrajectory(Vector3 start, Vector3 end) : Trajectory(start, end)
{
    /// <summary>The point at which the hop ends, as a fraction of the distance, and the progress at which that happens.</summary>
    const float LandingPlace = .7f, LandingTime = .6f;

    public override Vector3 GetPoint(float progress)
    {
        var landing = Vector3.Lerp(start, end, LandingPlace);
        return progress < LandingTime
            ? ParabolicTrajectory.GetParabolicPosition(start, landing, progress / LandingTime)
            : Slide(landing, end, (progress - LandingTime) / (1 - LandingTime));
    }

    static Vector3 Slide(Vector3 from, Vector3 to, float progress) => Vector3.Lerp(from, to, Math.Clamp(1 - (1 - progress) * (1 - progress), 0, 1));
}
