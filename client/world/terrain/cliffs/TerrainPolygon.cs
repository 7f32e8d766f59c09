namespace Corvane.World;

public partial class TerrainCliffGenerator
{
    /// <summary>A closed line of cliffs. Its wall has two edges: the outline at the top, and the inline at the foot.</summary>
    /// <remarks>Methods with a parameter <c>outline</c> are about the outline if it is true, and about the inline if it is false.</remarks>
    public sealed class TerrainPolygon
    {
        /// <summary>The <see cref="yOffset"/> with which the foot of the wall is as high as the corners.</summary>
        const float FootAtCorners = 1;

        /// <summary>The edge along which the cliff is cut out of other ground: its foot if the polygon is internal, its top if it is external.</summary>
        public enum Type { internalPolygon = 0, externalPolygon = 1 }

        /// <summary>The corners, in their order around the polygon.</summary>
        public IReadOnlyList<TerrainPolygonSegment> segments { get; init; } = [];

        public Material? material { get; init; }
        public Type type { get; init; }

        /// <summary>The height of the wall from its foot, in world units. It is multiplied by the height factor of each corner.</summary>
        public float height { get; init; }

        /// <summary>Moves the whole wall up or down. With 1, its foot is as high as the corners. By default, it is half a world unit below them.</summary>
        public float yOffset { get; init; } = .5f;

        // Both edges as seen from above, for dividing the ground into triangles. P2T means "polygon to triangles".
        public IReadOnlyList<PolygonPointZ> P2TPolygon => field ??= ToPolygon(outline: true);
        public IReadOnlyList<PolygonPointZ> P2TPolygonInline => field ??= ToPolygon(outline: false);

        /// <summary>The edge that the <see cref="type"/> selects.</summary>
        public IReadOnlyList<PolygonPointZ> P2TCutPolygon => type == Type.externalPolygon ? P2TPolygon : P2TPolygonInline;

        /// <summary>Returns the curve from a corner to the next one as four points: start, its control point, the end's control point, end.</summary>
        public Vector3[] GetSegment(int index, bool outline)
        {
            var curve = GetCurve(index, outline);
            return [curve.Start, curve.StartTangent, curve.EndTangent, curve.End];
        }

        /// <summary>Returns how far the wall bulges at both ends of a curve, in world units. The generator multiplies this by <see cref="bumpCoef"/>.</summary>
        public (float AtStart, float AtEnd) GetSegmentBump(int index) =>
            (segments[index].size * segments[index].bump, GetNext(index).size * GetNext(index).bump);

        /// <summary>Returns the curve from each corner to the next one. With <paramref name="ignoreHide"/>, it is null where the cliff has no wall.</summary>
        public IEnumerable<BezierCurve?> EnumerableCurves(bool outline, bool ignoreHide = false) =>
            segments.Select((corner, index) => ignoreHide && corner.hide ? null : GetCurve(index, outline));

        /// <summary>Returns the points along the whole edge, including parts without a wall.</summary>
        public IEnumerable<Vector3> EnumerablePoints(bool outline) => segments.Select((_, index) => GetCurve(index, outline)).GetLoopPoints(step: 1);

        PolygonPointZ[] ToPolygon(bool outline) => [.. EnumerablePoints(outline).Select(point => new PolygonPointZ(point.X, point.Z, height: point.Y))];

        /// <summary>Returns the curve from a corner to the next one. The left tangents of all corners start curves, and the right ones end them.</summary>
        BezierCurve GetCurve(int index, bool outline)
        {
            TerrainPolygonSegment from = segments[index], to = GetNext(index);
            Vector3 start = GetOffset(from, outline), end = GetOffset(to, outline);
            return new(startNode: null, endNode: null, from.point + start, to.point + end, from.tangentLeft + start, to.tangentRight + end);
        }

        /// <summary>Returns the offset from a corner to the outline, which is straight above it, or to the inline, which is further out.</summary>
        Vector3 GetOffset(TerrainPolygonSegment corner, bool outline) =>
            (outline ? new(0, height * corner.height, 0) : corner.internalOffset) + new Vector3(0, yOffset - FootAtCorners, 0);

        TerrainPolygonSegment GetNext(int index) => segments[(index + 1) % segments.Count];
    }
}
