namespace Corvane.Gui.Games;

/// <summary>Lets something swell for a moment, again and again. Unlike a tween it takes no memory.</summary>
/// <param name="amount">So much larger it gets.</param>
/// <param name="seconds">Until it is as before.</param>
struct Thump(float amount, float seconds)
{
    float _left;

    public void Begin() => _left = seconds;

    /// <summary>In each frame.</summary>
    public void Update(SceneObject target)
    {
        if (_left <= 0)
            return;
        _left = MathF.Max(0, _left - App.Clock.Delta);
        target.Scale = new(1 + amount * MathF.Sin(MathF.PI * _left / seconds));
    }
}
