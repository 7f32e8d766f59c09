using Corvane.World;

namespace Corvane.Streets;

/// <summary>Draws a narrow band of snow along the edges of paved areas.</summary>
public sealed class SnowShadowCliffGenerator : TerrainCliffGenerator
{
    /// <summary>The distance between the band of snow and the edge of the area, and the width of the band, in world units.</summary>
    const float Inset = .125f, Width = .2f;

    public AreaBuilder[] areas { get; init; } = [];

    public Material? snowMaterial { get; init; }

    /// <summary>Reads the outlines of all areas again. Call <see cref="TerrainCliffGenerator.Rebuild"/> afterwards to show them.</summary>
    public void RebuildAreas()
    {
        polygons.Clear();
        foreach (var area in areas)
            AddArea(area);
    }

    public void AddArea(AreaBuilder area)
    {
        Vector3[] points = area.area?.points ?? [];
        // Converts the points as if this object were at height 0. Its real height then raises the snow above the area.
        var ground = new Vector3(0, Object.WorldPosition.Y, 0);
        Vector3 Own(Vector3 point) => Object.ToLocal(area.Object.ToWorld(point) + ground);
        int corners = points.Length / 3;
        if (corners == 0)
            return;
        var middle = Own(Enumerable.Range(0, corners).Aggregate(Vector3.Zero, (sum, corner) => sum + points[3 * corner + 1]) / corners);
        polygons.Add(new()
        {
            material = snowMaterial,
            segments = [.. Enumerable.Range(0, corners).Select(corner =>
            {
                var point = Own(points[3 * corner + 1]);
                var inwards = (middle - point).Normalized() * Inset;
                // A control point at the corner itself would give the curve no direction. It is replaced by one on the way to the adjacent corner.
                Vector3 Control(int index, int neighbour) =>
                    Own(points[index]) is var control && control != point
                        ? control
                        : Vector3.Lerp(point, Own(points[(3 * neighbour + 1) % (3 * corners)]), 1 / 3f);
                return new TerrainPolygonSegment
                {
                    point = point + inwards,
                    tangentLeft = Control(3 * corner + 2, corner + 1) + inwards,
                    tangentRight = Control(3 * corner, corner + corners - 1) + inwards,
                    size = Width,
                };
            })],
        });
    }
}
