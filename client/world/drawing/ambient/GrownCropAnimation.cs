namespace Corvane.World;

/// <summary>Makes a ripe crop swell and bounce. Neighbouring fields follow one another, like a wave.</summary>
public sealed class GrownCropAnimation : Component, IUpdate
{
    float _offsetValue;
    Renderer? _renderer;

    /// <summary>The delay in seconds between two crops that are one world unit apart along the z axis.</summary>
    public float TimeOffsetModifier { get; init; } = .16f;

    /// <summary>How fast the crop swells before it bounces. Each swelling takes π / <c>LowCycleSpeed</c> seconds.</summary>
    public float LowCycleSpeed { get; init; } = 2.6f;

    /// <summary>How fast the crop bounces. With larger values, each bounce takes less time.</summary>
    public float HighCycleSpeed { get; init; } = 4.4f;

    /// <summary>How much taller the crop becomes in a bounce, as a fraction of its height.</summary>
    public float Stretch { get; init; } = .1f;

    public int LowCycles { get; init; } = 4;

    public int HighCycles { get; init; } = 2;

    /// <summary>How much the crop swells before it bounces, as a fraction of <see cref="Stretch"/>.</summary>
    public float LowCycleStretchModifier { get; init; } = .3f;

    public Vector3 Scale { get; init; } = new(1, 0, 1);

    public float LowTime => MathF.PI / LowCycleSpeed * LowCycles;

    public float HighCycleTime => 2 / HighCycleSpeed;

    /// <summary>The duration of the whole animation before it starts again, in seconds.</summary>
    public float LoopTime => LowTime + HighCycleTime * HighCycles;

    protected override void OnStart()
    {
        var position = Object.WorldPosition;
        _offsetValue = TimeOffsetModifier * (position.Z + .6f * position.X);
        _renderer = Object.GetBelow<Renderer>();
    }

    void IUpdate.Update()
    {
        if (_renderer is { IsVisible: true })
            Object.Scale = Scale with { Y = 1 + StretchAt((float)((App.Clock.Now + _offsetValue) % LoopTime)) };
    }

    /// <summary>Returns how much taller the crop is at a time of the loop, as a fraction of its height.</summary>
    internal float StretchAt(float time)
    {
        if (time <= LowTime)
            return MathF.Abs(MathF.Sin(time * LowCycleSpeed) * Stretch * LowCycleStretchModifier);
        float moment = ((time - LowTime) % HighCycleTime - HighCycleTime / 2) * HighCycleSpeed;
        return Stretch * (1 - moment * moment);
    }
}
