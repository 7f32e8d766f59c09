namespace Engine;

/// <summary>How much room something asks for along one axis.</summary>
internal readonly record struct Room(float Min, float Preferred)
{
    public static Room Exactly(float size) => new(size, size);

    /// <summary>Enough for both on the same place.</summary>
    public Room Join(Room other) => new(MathF.Max(Min, other.Min), MathF.Max(Preferred, other.Preferred));

    public Room Widen(float by) => new(Min + by, Preferred + by);

    /// <summary>What it takes of the room that there is.</summary>
    public float Within(float available) => Math.Clamp(Preferred, Min, MathF.Max(Min, available));

    public static Room operator +(Room a, Room b) => new(a.Min + b.Min, a.Preferred + b.Preferred);
}
