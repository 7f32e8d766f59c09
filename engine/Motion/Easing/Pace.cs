namespace Engine;

/// <summary>An <see cref="Ease"/> or a <see cref="Curve"/>. The default is <see cref="Ease.OutQuad"/>.</summary>
public readonly struct Pace
{
    readonly Ease _ease;
    readonly Curve? _curve;

    Pace(Ease ease, Curve? curve)
    {
        _ease = ease;
        _curve = curve;
    }

    public static implicit operator Pace(Ease ease) => new(ease, null);
    public static implicit operator Pace(Curve curve) => new(default, curve);

    internal float At(float progress) => _curve?.At(progress * _curve.Length) ?? _ease.At(progress);
}
