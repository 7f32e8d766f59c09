namespace Corvane.Kit;

/// <summary>Enlarges an object for a moment, such as the icon of a counter when a point arrives there. The animation can run as often as needed.</summary>
/// <remarks>
/// Unlike a tween, it allocates no memory. So it can be used during a race, which must not stutter.
/// Don't store it in a readonly field: as this is a struct, the methods would then only change a copy.
/// </remarks>
/// <param name="amount">How much larger the object becomes: with .2, its scale rises from 1 to 1.2 and returns to 1.</param>
/// <param name="seconds">The duration until the object has its normal size again.</param>
public struct PulseAnimation(float amount, float seconds)
{
    /// <summary>The time until the animation ends, in seconds. 0 while it isn't running.</summary>
    float _left;

    /// <summary>Starts the animation, or restarts it if it is still running.</summary>
    public void Begin() => _left = seconds;

    /// <summary>Sets the scale of the object while the animation is running. Must be called in each frame.</summary>
    public void Update(SceneObject target)
    {
        if (_left <= 0)
            return;
        _left = MathF.Max(0, _left - App.Clock.Delta);
        target.Scale = new(1 + amount * MathF.Sin(MathF.PI * _left / seconds));
    }
}
