namespace Corvane.World;

public partial class TerrainCliffGenerator
{
    /// <summary>A closed line of cliffs.</summary>
    public sealed class TerrainPolygon
    {
        const float Same = 1e-5f;

        PolygonPointZ[]? _polygonInline, _polygonOutline;

        public enum Type
        {
            internalPolygon = 0,
            externalPolygon = 1,
        }

        /// <summary>The corners, in their order around the polygon.</summary>
        public TerrainPolygonSegment[] segments = [];

        public Material? material;

        /// <summary>Whether <see cref="P2TCutPolygon"/> returns the upper edge (external polygon) or the foot (internal polygon).</summary>
        public Type type;

        public float height;

        /// <summary>The vertical offset of the whole cliff plus 1, in world units: 1 doesn't move it, and smaller values lower it.</summary>
        public float yOffset = .5f;

        public PolygonPointZ[] P2TPolygon => _polygonOutline ??= ToPolygon(outline: true);

        public PolygonPointZ[] P2TPolygonInline => _polygonInline ??= ToPolygon(outline: false);

        public PolygonPointZ[] P2TCutPolygon => type == Type.externalPolygon ? P2TPolygon : P2TPolygonInline;

        /// <summary>Returns the curve from a corner to the next one as four points: start, its control point, the end's control point, end.</summary>
        /// <param name="index">The index of the corner.</param>
        /// <param name="outline">Whether to return the upper edge. Otherwise the foot is returned.</param>
        public Vector3[] GetSegment(int index, bool outline)
        {
            var (start, end) = Ends(index);
            Vector3 fromStart = outline ? new(0, height * start.height, 0) : start.internalOffset,
                fromEnd = outline ? new(0, height * end.height, 0) : end.internalOffset;
            var raised = new Vector3(0, yOffset - 1, 0);
            return
            [
                start.point + fromStart + raised,
                start.tangentLeft + fromStart + raised,
                end.tangentRight + fromEnd + raised,
                end.point + fromEnd + raised
            ];
        }

        /// <summary>Returns the curves between all corners.</summary>
        /// <param name="outline">Whether to return the upper edge. Otherwise the foot is returned.</param>
        /// <param name="ignoreHide">Whether to return null for curves without a wall.</param>
        public IEnumerable<BezierCurve?> EnumerableCurves(bool outline, bool ignoreHide = false) => segments.Select((segment, index) =>
            ignoreHide && segment.hide ? null : GetSegment(index, outline) is var at ? new BezierCurve(null, null, at[0], at[3], at[1], at[2]) : null);

        /// <summary>Returns how far the wall bulges at the start and at the end of a curve, before it is multiplied by <see cref="bumpCoef"/>.</summary>
        public (float, float) GetSegmentBump(int index)
        {
            var (start, end) = Ends(index);
            return (start.size * start.bump, end.size * end.bump);
        }

        /// <summary>Returns the points along all curves, without duplicates.</summary>
        /// <param name="outline">Whether to return the upper edge. Otherwise the foot is returned.</param>
        public IEnumerable<Vector3> EnumerablePoints(bool outline)
        {
            Vector3? first = null, last = null;
            foreach (var point in EnumerableCurves(outline).SelectMany(curve => curve!.Iterate(1)))
            {
                if (last is { } before && Vector3.Distance(before, point) < Same || first is { } begin && Vector3.Distance(begin, point) < Same)
                    continue;
                first ??= point;
                last = point;
                yield return point;
            }
        }

        (TerrainPolygonSegment Start, TerrainPolygonSegment End) Ends(int index) => (segments[index], segments[(index + 1) % segments.Length]);

        PolygonPointZ[] ToPolygon(bool outline) => [.. EnumerablePoints(outline).Select(point => new PolygonPointZ(point.X, point.Z, point.Y))];
    }
}
