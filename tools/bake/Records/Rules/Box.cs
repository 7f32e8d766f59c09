namespace Corvane.Bake.Records.Rules;

/// <summary>A rectangle on the ground, with sides parallel to the axes. In farm cells.</summary>
readonly record struct Box(Vector2 Min, Vector2 Max)
{
    public static Box Around(Vector2 middle, float width) => new(middle - new Vector2(width / 2), middle + new Vector2(width / 2));

    public static Box Of(RectInt rect) => new(new(rect.x, rect.y), new(rect.xMax, rect.yMax));

    public IEnumerable<Vector2> Corners => [Min, new(Min.X, Max.Y), Max, new(Max.X, Min.Y)];

    public bool Overlaps(Box other) => Min.X < other.Max.X && other.Min.X < Max.X && Min.Y < other.Max.Y && other.Min.Y < Max.Y;

    public bool Contains(Vector2 point) => point.X >= Min.X && point.X <= Max.X && point.Y >= Min.Y && point.Y <= Max.Y;
}
