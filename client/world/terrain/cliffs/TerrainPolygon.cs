namespace Corvane.World;

public partial class TerrainCliffGenerator
{
    /// <summary>A closed line of cliffs. Its wall has two edges: the outline at the top, and the inline at the foot.</summary>
    /// <remarks>Methods with a parameter <c>outline</c> return the outline if it is true, and the inline if it is false.</remarks>
    public sealed class TerrainPolygon
    {
        PolygonPointZ[]? _polygonOutline, _polygonInline;

        public enum Type { internalPolygon = 0, externalPolygon = 1 }

        /// <summary>The corners, in their order around the polygon.</summary>
        public IReadOnlyList<TerrainPolygonSegment> segments { get; init; } = [];

        public Material? material { get; init; }

        /// <summary>Which edge <see cref="P2TCutPolygon"/> returns: the outline for an external polygon, the inline for an internal one.</summary>
        public Type type { get; init; }

        /// <summary>The height of the wall from its foot, in world units. It is multiplied by the height factor of each corner.</summary>
        public float height { get; init; }

        /// <summary>The height of the wall's foot, in world units. 1 is the height of the corners. By default, the foot is half a unit below them.</summary>
        public float yOffset { get; init; } = .5f;

        // Both edges as seen from above, for dividing the ground into triangles. P2T means "polygon to triangles".
        public PolygonPointZ[] P2TPolygon => _polygonOutline ??= ToPolygon(outline: true);
        public PolygonPointZ[] P2TPolygonInline => _polygonInline ??= ToPolygon(outline: false);

        /// <summary>The edge along which the cliff can be cut out of other ground.</summary>
        public PolygonPointZ[] P2TCutPolygon => type == Type.externalPolygon ? P2TPolygon : P2TPolygonInline;

        /// <summary>Returns the curve from a corner to the next one as four points: start, its control point, the end's control point, end.</summary>
        public Vector3[] GetSegment(int index, bool outline)
        {
            TerrainPolygonSegment from = segments[index], to = GetNext(index);
            Vector3 fromOffset = GetOffset(from, outline), toOffset = GetOffset(to, outline);
            return [from.point + fromOffset, from.tangentLeft + fromOffset, to.tangentRight + toOffset, to.point + toOffset];
        }

        /// <summary>Returns how far the wall bulges at the start and at the end of a curve, as a factor for the generator's <see cref="bumpCoef"/>.</summary>
        public (float AtStart, float AtEnd) GetSegmentBump(int index) =>
            (segments[index].size * segments[index].bump, GetNext(index).size * GetNext(index).bump);

        /// <summary>Returns the curves between all corners. With <paramref name="ignoreHide"/>, hidden ones, which have no wall, are null.</summary>
        public IEnumerable<BezierCurve?> EnumerableCurves(bool outline, bool ignoreHide = false) =>
            segments.Select((corner, index) => ignoreHide && corner.hide ? null : GetCurve(index, outline));

        /// <summary>Returns the points along the whole edge, including parts without a wall.</summary>
        public IEnumerable<Vector3> EnumerablePoints(bool outline) => segments.Select((_, index) => GetCurve(index, outline)).GetLoopPoints(step: 1);

        PolygonPointZ[] ToPolygon(bool outline) => [.. EnumerablePoints(outline).Select(point => new PolygonPointZ(point.X, point.Z, height: point.Y))];

        BezierCurve GetCurve(int index, bool outline)
        {
            var points = GetSegment(index, outline);
            return new(startNode: null, endNode: null, start: points[0], startTangent: points[1], endTangent: points[2], end: points[3]);
        }

        /// <summary>Returns the offset from a corner to the outline, which is straight above it, or to the inline, which is further out.</summary>
        Vector3 GetOffset(TerrainPolygonSegment corner, bool outline) =>
            (outline ? new(0, height * corner.height, 0) : corner.internalOffset) + new Vector3(0, yOffset - 1, 0);

        TerrainPolygonSegment GetNext(int index) => segments[(index + 1) % segments.Count];
    }
}
