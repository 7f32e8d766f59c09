namespace Corvane.World;

/// <summary>Makes a ripe crop swell several times (the low cycles) and then bounce (the high cycles). Neighbours follow one another, like a wave.</summary>
public sealed class GrownCropAnimation : Component, IUpdate
{
    float _offsetValue;
    Renderer? _renderer;

    /// <summary>The delay in seconds between two crops that are one world unit apart along the z axis. Along x, it is 60% as long.</summary>
    public float TimeOffsetModifier { get; init; } = .16f;

    /// <summary>How fast the crop swells. Each low cycle takes π / <c>LowCycleSpeed</c> seconds.</summary>
    public float LowCycleSpeed { get; init; } = 2.6f;

    /// <summary>How fast the crop bounces. Each high cycle takes 2 / <c>HighCycleSpeed</c> seconds.</summary>
    public float HighCycleSpeed { get; init; } = 4.4f;

    /// <summary>How much taller the crop becomes in a bounce, as a fraction of its height.</summary>
    public float Stretch { get; init; } = .1f;

    public int LowCycles { get; init; } = 4;

    public int HighCycles { get; init; } = 2;

    /// <summary>How much taller the crop becomes when it swells, as a fraction of <see cref="Stretch"/>.</summary>
    public float LowCycleStretchModifier { get; init; } = .3f;

    /// <summary>The scale of the crop along x and z. Y is ignored, because the animation sets it.</summary>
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
    internal float StretchAt(float time) => time <= LowTime ? Swell(time) : Bounce((time - LowTime) % HighCycleTime);

    float Swell(float time) => MathF.Abs(MathF.Sin(time * LowCycleSpeed) * Stretch * LowCycleStretchModifier);

    float Bounce(float time)
    {
        // Runs from -1 to 1, so the crop's height follows a parabola that peaks in the middle of the bounce.
        float fromPeak = (time - HighCycleTime / 2) * HighCycleSpeed;
        return Stretch * (1 - fromPeak * fromPeak);
    }
}
