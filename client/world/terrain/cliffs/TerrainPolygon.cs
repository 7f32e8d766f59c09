namespace Corvane.World;

public partial class TerrainCliffGenerator
{
    /// <summary>A closed line of cliffs. Its wall has two edges: the outline at the top, and the inline at the foot.</summary>
    /// <remarks>Methods with a parameter <c>outline</c> return the outline if it is true, and the inline if it is false.</remarks>
    public sealed class TerrainPolygon
    {
        /// <summary>How far the inline is below the corners if <see cref="yOffset"/> is 0, in world units. The ground hides this part of the wall.</summary>
        const float Depth = 1;

        PolygonPointZ[]? _polygonOutline, _polygonInline;

        public enum Type
        {
            internalPolygon = 0,
            externalPolygon = 1,
        }

        /// <summary>The corners, in their order around the polygon.</summary>
        public IReadOnlyList<TerrainPolygonSegment> segments { get; init; } = [];

        public Material? material { get; init; }

        /// <summary>Which edge <see cref="P2TCutPolygon"/> returns: the outline for an external polygon, the inline for an internal one.</summary>
        public Type type { get; init; }

        /// <summary>The height of the wall, in world units. It is multiplied by the <see cref="TerrainPolygonSegment.height"/> of each corner.</summary>
        public float height { get; init; }

        /// <summary>How far the whole cliff is raised, in world units. With the default, the inline is half a unit below the corners.</summary>
        public float yOffset { get; init; } = .5f;

        // Both edges as seen from above, for dividing the ground into triangles. P2T means "polygon to triangles".
        public PolygonPointZ[] P2TPolygon => _polygonOutline ??= ToPolygon(outline: true);
        public PolygonPointZ[] P2TPolygonInline => _polygonInline ??= ToPolygon(outline: false);

        /// <summary>The edge along which the cliff can be cut out of other ground.</summary>
        public PolygonPointZ[] P2TCutPolygon => type == Type.externalPolygon ? P2TPolygon : P2TPolygonInline;

        /// <summary>Returns the curve from a corner to the next one as four points: start, its control point, the end's control point, end.</summary>
        public Vector3[] GetSegment(int index, bool outline)
        {
            var (start, end) = Ends(index);
            Vector3 atStart = GetOffset(start, outline), atEnd = GetOffset(end, outline);
            // The left control point of a corner belongs to the curve that starts there, and the right one to the curve that ends there.
            return [start.point + atStart, start.tangentLeft + atStart, end.tangentRight + atEnd, end.point + atEnd];
        }

        /// <summary>Returns how far the wall bulges at the start and at the end of a curve, before it is multiplied by <see cref="bumpCoef"/>.</summary>
        public (float AtStart, float AtEnd) GetSegmentBump(int index)
        {
            var (start, end) = Ends(index);
            return (start.size * start.bump, end.size * end.bump);
        }

        /// <summary>Returns the curves between all corners. With <paramref name="ignoreHide"/>, those without a wall are null.</summary>
        public IEnumerable<BezierCurve?> EnumerableCurves(bool outline, bool ignoreHide = false) =>
            segments.Select((start, index) => ignoreHide && start.hide ? null : GetCurve(index, outline));

        /// <summary>Returns the points along the whole edge, including parts without a wall.</summary>
        public IEnumerable<Vector3> EnumerablePoints(bool outline)
        {
            const float tolerance = 1e-5f;
            var points = new List<Vector3>();
            foreach (var point in segments.SelectMany((_, index) => GetCurve(index, outline).Iterate(step: 1)))
            {
                // Each curve begins at the end of the previous one, and the last one ends at the first point.
                bool isKnown = points.Count > 0 && (Vector3.Distance(point, points[^1]) < tolerance || Vector3.Distance(point, points[0]) < tolerance);
                if (!isKnown)
                    points.Add(point);
            }
            return points;
        }

        PolygonPointZ[] ToPolygon(bool outline) => [.. EnumerablePoints(outline).Select(point => new PolygonPointZ(point.X, point.Z, height: point.Y))];

        BezierCurve GetCurve(int index, bool outline)
        {
            var points = GetSegment(index, outline);
            return new(startNode: null, endNode: null, start: points[0], startTangent: points[1], endTangent: points[2], end: points[3]);
        }

        /// <summary>Returns the offset from a corner to the outline above it, or to the inline beside it.</summary>
        Vector3 GetOffset(TerrainPolygonSegment corner, bool outline) =>
            (outline ? new(0, height * corner.height, 0) : corner.internalOffset) + new Vector3(0, yOffset - Depth, 0);

        (TerrainPolygonSegment Start, TerrainPolygonSegment End) Ends(int index) => (segments[index], segments[(index + 1) % segments.Count]);
    }
}
