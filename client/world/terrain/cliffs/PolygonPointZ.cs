namespace Corvane.World;

/// <summary>A corner of a cliff's edge, as seen from above.</summary>
public readonly record struct PolygonPointZ(float X, float Y, float height);
