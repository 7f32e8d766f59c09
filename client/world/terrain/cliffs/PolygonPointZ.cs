namespace Corvane.World;

/// <summary>A point on the edge of a cliff: its position as seen from above, and its height.</summary>
public readonly record struct PolygonPointZ(float X, float Y, float height);
