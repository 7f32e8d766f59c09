namespace Corvane.Kit;

/// <summary>Enlarges an object for a moment, as often as needed. Unlike a tween, it allocates no memory.</summary>
/// <param name="amount">How much larger the object becomes, as a share of its size.</param>
public struct PulseAnimation(float amount, float seconds)
{
    float _left;

    public void Begin() => _left = seconds;

    /// <summary>Updates the size of the object. Must be called in each frame.</summary>
    public void Update(SceneObject target)
    {
        if (_left <= 0)
            return;
        _left = MathF.Max(0, _left - App.Clock.Delta);
        target.Scale = new(1 + amount * MathF.Sin(MathF.PI * _left / seconds));
    }
}
