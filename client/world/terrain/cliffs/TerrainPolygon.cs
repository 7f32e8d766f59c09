namespace Corvane.World;

public partial class TerrainCliffGenerator
{
    /// <summary>A closed line of cliffs. The upper edge of its wall is called the outline, and the foot the inline.</summary>
    public sealed class TerrainPolygon
    {
        /// <summary>How far the foot is below the corners if <see cref="yOffset"/> is 0, in world units. The ground hides this part of the wall.</summary>
        const float Depth = 1;

        PolygonPointZ[]? _polygonInline, _polygonOutline;

        public enum Type
        {
            internalPolygon = 0,
            externalPolygon = 1,
        }

        /// <summary>The corners, in their order around the polygon.</summary>
        public IReadOnlyList<TerrainPolygonSegment> segments { get; init; } = [];

        public Material? material { get; init; }

        /// <summary>The edge that <see cref="P2TCutPolygon"/> returns: the outline for an external polygon, the inline for an internal one.</summary>
        public Type type { get; init; }

        /// <summary>The height of the wall, in world units. It is multiplied by the <see cref="TerrainPolygonSegment.height"/> of each corner.</summary>
        public float height { get; init; }

        /// <summary>How far the whole cliff is raised, in world units. With the default, the foot is half a unit below the corners.</summary>
        public float yOffset { get; init; } = .5f;

        // Both edges as seen from above, for dividing the ground into triangles ("polygon to triangles").
        public PolygonPointZ[] P2TPolygon => _polygonOutline ??= ToPolygon(outline: true);
        public PolygonPointZ[] P2TPolygonInline => _polygonInline ??= ToPolygon(outline: false);

        /// <summary>The edge along which the cliff can be cut out of other ground.</summary>
        public PolygonPointZ[] P2TCutPolygon => type == Type.externalPolygon ? P2TPolygon : P2TPolygonInline;

        /// <summary>Returns the curve from a corner to the next one as four points: start, its control point, the end's control point, end.</summary>
        /// <remarks>The curve is that of the upper edge, or that of the foot if <paramref name="outline"/> is false.</remarks>
        public Vector3[] GetSegment(int index, bool outline)
        {
            var curve = GetCurve(index, outline);
            return [curve.Start, curve.StartTangent, curve.EndTangent, curve.End];
        }

        /// <summary>Returns how far the wall bulges at the start and at the end of a curve, before it is multiplied by <see cref="bumpCoef"/>.</summary>
        public (float AtStart, float AtEnd) GetSegmentBump(int index)
        {
            var (start, end) = Ends(index);
            return (start.size * start.bump, end.size * end.bump);
        }

        /// <summary>Returns the curves between all corners along the upper edge, or along the foot if <paramref name="outline"/> is false.</summary>
        /// <remarks>With <paramref name="ignoreHide"/>, curves without a wall are null.</remarks>
        public IEnumerable<BezierCurve?> EnumerableCurves(bool outline, bool ignoreHide = false) =>
            segments.Select((start, index) => ignoreHide && start.hide ? null : GetCurve(index, outline));

        /// <summary>Returns the points along the whole upper edge, or along the foot if <paramref name="outline"/> is false.</summary>
        public IEnumerable<Vector3> EnumerablePoints(bool outline)
        {
            const float same = 1e-5f;
            var points = new List<Vector3>();
            foreach (var point in EnumerableCurves(outline).SelectMany(curve => curve!.Iterate(step: 1)))
            {
                // Each curve begins at the end of the previous one, and the last one ends at the first point.
                bool isKnown = points.Count > 0 && (Vector3.Distance(point, points[^1]) < same || Vector3.Distance(point, points[0]) < same);
                if (!isKnown)
                    points.Add(point);
            }
            return points;
        }

        PolygonPointZ[] ToPolygon(bool outline) => [.. EnumerablePoints(outline).Select(point => new PolygonPointZ(point.X, point.Z, height: point.Y))];

        BezierCurve GetCurve(int index, bool outline)
        {
            var (start, end) = Ends(index);
            Vector3 atStart = GetOffset(start, outline), atEnd = GetOffset(end, outline);
            return new(null, null, start.point + atStart, end.point + atEnd, start.tangentLeft + atStart, end.tangentRight + atEnd);
        }

        /// <summary>Returns the offset from a corner to the upper edge above it, or to the foot beside it.</summary>
        Vector3 GetOffset(TerrainPolygonSegment corner, bool outline) =>
            (outline ? new(0, height * corner.height, 0) : corner.internalOffset) + new Vector3(0, yOffset - Depth, 0);

        (TerrainPolygonSegment Start, TerrainPolygonSegment End) Ends(int index) => (segments[index], segments[(index + 1) % segments.Count]);
    }
}
