namespace Corvane.Kit;

/// <summary>Turns its object slowly, as long as it is visible. For the rays of light behind a reward.</summary>
public sealed class Rays : Component
{
    readonly float _seconds;

    Rays(float seconds) => _seconds = seconds;

    /// <summary>Creates a picture of rays that turns slowly.</summary>
    /// <param name="size">The diameter, in UI units.</param>
    /// <param name="opacity">The opacity, from 0 to 1.</param>
    /// <param name="seconds">How long one turn takes, in seconds.</param>
    public static Image Image(float size, float opacity, float seconds = 40)
    {
        var rays = Icons.Image("fx-rays", size);
        rays.Color = Color.Hex(0xFFF1C4, opacity);
        rays.Object.Add(new Rays(seconds));
        return rays;
    }

    protected override void OnEnable()
    {
        var turning = this.Animate(0, 360, _seconds, angle => Object.Angles = new(0, 0, angle), Ease.Linear).InRealTime().Repeat();
        OwnWhileEnabled(turning.Kill);
    }
}
