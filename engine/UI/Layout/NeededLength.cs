namespace Engine;

/// <summary>The minimum and the preferred length of a UI element along one axis, in UI units.</summary>
internal readonly record struct NeededLength(float Min, float Preferred)
{
    public static NeededLength Exactly(float size) => new(size, size);

    /// <summary>Returns the length that is enough for each of two elements: the larger minimum and the larger preferred length.</summary>
    public NeededLength Join(NeededLength other) => new(MathF.Max(Min, other.Min), MathF.Max(Preferred, other.Preferred));

    public NeededLength Widen(float by) => new(Min + by, Preferred + by);

    /// <summary>Returns the length that the element gets if this much is available: at most the preferred one, and never less than the minimum.</summary>
    public float Within(float available) => Math.Clamp(Preferred, Min, MathF.Max(Min, available));

    public static NeededLength operator +(NeededLength a, NeededLength b) => new(a.Min + b.Min, a.Preferred + b.Preferred);
}
