using Corvane.World;

namespace Corvane.Streets;

// The kerbs along both sides of the road, and around the corners that lead to it. How they end depends on the other roads at each crossroads. So the
// crossroads store that in the road's edges (RoadEdge) when they are drawn: always after OnPrepare, which resets the edges, and before the road is drawn.
public sealed partial class RoadCityPolygon
{
    /// <summary>The kerb (in Russian, "porebrik") along one side of the road.</summary>
    public sealed class Porebrik
    {
        /// <summary>The edge of the road beside the kerb: as seen from the start, and as seen from the end, where left and right are swapped.</summary>
        internal readonly RoadEdge Start, End;

        internal Porebrik(RoadEdge start, RoadEdge end) => (Start, End) = (start, end);

        /// <summary>The curve parameters of the road between which the kerb is drawn.</summary>
        public float FromT => Start.Crop;
        public float ToT => 1 - End.Crop;

        internal void AddTo(MeshBuilder meshBuilder, CurbsideDescription curbside, bool isRight)
        {
            Vector3[] line = [.. Start.Points.Crop(FromT, ToT).Select(sample => sample.v)];
            // Other roads can cover the whole side.
            if (line.Length < 2)
                return;
            line[0] = Start.Joint?.Point ?? line[0];
            line[^1] = End.Joint?.Point ?? line[^1];
            // The direction of each joint leads away from its crossroads. At the end of the road, that is backwards.
            RoadGenerator.GenerateCurbsideExt(
                meshBuilder, line, curbside, Color.White, loop: false, invertUV: isRight, Start.Joint?.Direction, -End.Joint?.Direction);
        }
    }

    /// <summary>The kerbs on the left and on the right, as seen from the start of the road. Only available if <see cref="Curve"/> isn't null.</summary>
    public Porebrik Left => new(_fromStart!.Left, _fromEnd!.Right);
    public Porebrik Right => new(_fromStart!.Right, _fromEnd!.Left);

    /// <summary>Makes a kerb begin at a curve parameter, as seen from the crossroads, because other roads cover the part before it.</summary>
    public void SkipCurbside(Node crossroads, bool left, float crop)
    {
        var leg = GetLeg(crossroads);
        (left ? leg.Left : leg.Right).Crop = crop;
    }

    /// <summary>Adds a kerb that leads around a corner of the crossroads, from the left kerb of another road to the right kerb of this one.</summary>
    public void LinkRoad(Node crossroads, IEnumerable<Vector3> points, Vector3 dirFirst, Vector3 dirLast) =>
        GetLeg(crossroads).Right.Corner = new([.. points], dirFirst, dirLast);

    /// <summary>Draws all kerbs. The flags of the road can hide those along its sides, but not the corners, which belong to the crossroads.</summary>
    void Curbsides(MeshBuilder meshBuilder, RoadConnectionDescription desc)
    {
        if (desc.connection is not CurbsideDescription curbside)
            return;
        using var _ = meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Curbsides);
        if (!node.HasFlag(Node.NodeFlags.HideLeftCurbside))
            Left.AddTo(meshBuilder, curbside, isRight: false);
        Right.Start.Corner?.AddTo(meshBuilder, curbside);
        if (!node.HasFlag(Node.NodeFlags.HideRightCurbside))
            Right.AddTo(meshBuilder, curbside, isRight: true);
        Left.End.Corner?.AddTo(meshBuilder, curbside);
    }
}
