namespace Corvane.World;

public partial class TerrainCliffGenerator
{
    /// <summary>A closed line of cliffs. Methods with a parameter <c>outline</c> return their upper edge if it is true, otherwise their foot.</summary>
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
        public TerrainPolygonSegment[] segments { get; init; } = [];

        public Material? material { get; init; }

        /// <summary>The edge that <see cref="P2TCutPolygon"/> returns: the upper one for an external polygon, the foot for an internal one.</summary>
        public Type type { get; init; }

        /// <summary>The height of the wall, in world units. It is multiplied by the <see cref="TerrainPolygonSegment.height"/> of each corner.</summary>
        public float height { get; init; }

        /// <summary>How far the whole cliff is raised, in world units. With the default, the foot is half a unit below the corners.</summary>
        public float yOffset { get; init; } = .5f;

        // The edges as seen from above, for dividing the ground into triangles ("polygon to triangles"). They are calculated only once, so the corners
        // must not change afterwards.

        /// <summary>The points of the upper edge.</summary>
        public PolygonPointZ[] P2TPolygon => _polygonOutline ??= ToPolygon(outline: true);

        /// <summary>The points of the foot.</summary>
        public PolygonPointZ[] P2TPolygonInline => _polygonInline ??= ToPolygon(outline: false);

        /// <summary>The points of the edge along which the cliff can be cut out of other ground.</summary>
        public PolygonPointZ[] P2TCutPolygon => type == Type.externalPolygon ? P2TPolygon : P2TPolygonInline;

        /// <summary>Returns the curve from a corner to the next one as four points: start, its control point, the end's control point, end.</summary>
        public Vector3[] GetSegment(int index, bool outline)
        {
            var curve = GetCurve(index, outline);
            return [curve.Start, curve.StartTangent, curve.EndTangent, curve.End];
        }

        /// <summary>Returns the curves between all corners. With <paramref name="ignoreHide"/>, curves without a wall are null.</summary>
        public IEnumerable<BezierCurve?> EnumerableCurves(bool outline, bool ignoreHide = false) =>
            segments.Select((start, index) => ignoreHide && start.hide ? null : GetCurve(index, outline));

        /// <summary>Returns how far the wall bulges at the start and at the end of a curve, before it is multiplied by <see cref="bumpCoef"/>.</summary>
        public (float AtStart, float AtEnd) GetSegmentBump(int index)
        {
            var (start, end) = Ends(index);
            return (start.size * start.bump, end.size * end.bump);
        }

        /// <summary>Returns the points along all curves, without duplicates.</summary>
        public IEnumerable<Vector3> EnumerablePoints(bool outline)
        {
            const float same = 1e-5f;
            Vector3? first = null, last = null;
            foreach (var point in EnumerableCurves(outline).SelectMany(curve => curve!.Iterate(step: 1)))
            {
                // Each curve begins at the end of the previous one, and the last one ends at the first point.
                if ((point - last)?.Length() < same || (point - first)?.Length() < same)
                    continue;
                first ??= point;
                last = point;
                yield return point;
            }
        }

        BezierCurve GetCurve(int index, bool outline)
        {
            var (start, end) = Ends(index);
            Vector3 atStart = GetOffset(start, outline), atEnd = GetOffset(end, outline);
            return new(null, null, start.point + atStart, end.point + atEnd, start.tangentLeft + atStart, end.tangentRight + atEnd);
        }

        /// <summary>Returns the offset from a corner to the upper edge above it, or to the foot beside it.</summary>
        Vector3 GetOffset(TerrainPolygonSegment corner, bool outline) =>
            (outline ? new(0, height * corner.height, 0) : corner.internalOffset) + new Vector3(0, yOffset - Depth, 0);

        (TerrainPolygonSegment Start, TerrainPolygonSegment End) Ends(int index) => (segments[index], segments[(index + 1) % segments.Length]);

        PolygonPointZ[] ToPolygon(bool outline) => [.. EnumerablePoints(outline).Select(point => new PolygonPointZ(point.X, point.Z, height: point.Y))];
    }
}
