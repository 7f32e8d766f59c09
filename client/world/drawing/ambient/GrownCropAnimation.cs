namespace Corvane.World;

/// <summary>Lets a ripe crop swell and bounce. Neighbours follow one another, so that a wave runs over the fields.</summary>
public sealed class GrownCropAnimation : Component, IUpdate
{
    float _offsetValue;
    Renderer? _renderer;

    /// <summary>Seconds by which a field comes later than its neighbour.</summary>
    public float TimeOffsetModifier { get; init; } = .16f;

    /// <summary>How fast it swells, and how fast it bounces.</summary>
    public float LowCycleSpeed { get; init; } = 2.6f;

    /// <inheritdoc cref="LowCycleSpeed"/>
    public float HighCycleSpeed { get; init; } = 4.4f;

    /// <summary>How much taller it gets in a bounce, as a share of its height.</summary>
    public float Stretch { get; init; } = .1f;

    public int LowCycles { get; init; } = 4;

    public int HighCycles { get; init; } = 2;

    /// <summary>How much of <see cref="Stretch"/> is left when it only swells.</summary>
    public float LowCycleStretchModifier { get; init; } = .3f;

    public Vector3 Scale { get; init; } = new(1, 0, 1);

    public float LowTime => MathF.PI / LowCycleSpeed * LowCycles;

    public float HighCycleTime => 2 / HighCycleSpeed;

    /// <summary>Until it all begins again, in seconds.</summary>
    public float LoopTime => LowTime + HighCycleTime * HighCycles;

    protected override void OnStart()
    {
        var place = Object.WorldPosition;
        _offsetValue = TimeOffsetModifier * (place.Z + .6f * place.X);
        _renderer = Object.GetBelow<Renderer>();
    }

    void IUpdate.Update()
    {
        if (_renderer is { IsVisible: true })
            Object.Scale = Scale with { Y = 1 + StretchAt((float)((App.Clock.Now + _offsetValue) % LoopTime)) };
    }

    /// <param name="time">Within the loop.</param>
    internal float StretchAt(float time)
    {
        if (time <= LowTime)
            return MathF.Abs(MathF.Sin(time * LowCycleSpeed) * Stretch * LowCycleStretchModifier);
        float moment = ((time - LowTime) % HighCycleTime - HighCycleTime / 2) * HighCycleSpeed;
        return Stretch * (1 - moment * moment);
    }
}
