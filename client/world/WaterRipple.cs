namespace Corvane.World;

/// <summary>Draws a ripple where the player presses the world. Only water shows it.</summary>
sealed class WaterRipple
{
    /// <summary>The minimum time between two ripples, in seconds. The water shows one at a time.</summary>
    const float Interval = .2f;

    static readonly ShaderValueName TapPosition = "_TapPosition";

    double _lastTap;

    public void Start(Vector3 position)
    {
        if (App.Clock.Now - _lastTap < Interval)
            return;
        _lastTap = App.Clock.Now;
        // The clock of the shaders starts again every hour.
        App.Graphics.Globals.Set(TapPosition, new Vector4(position, (float)(_lastTap % 3600)));
    }
}
