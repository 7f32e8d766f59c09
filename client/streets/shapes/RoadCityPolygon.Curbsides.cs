using Corvane.World;

namespace Corvane.Streets;

// The kerbs along both sides of the road. How they end depends on the other roads at each crossroads. So the crossroads decide that when they are drawn:
// always after OnPrepare, which resets the kerbs, and before the road is drawn.
public sealed partial class RoadCityPolygon
{
    /// <summary>The kerb (in Russian, "porebrik") along one side of the road.</summary>
    public sealed class Porebrik
    {
        /// <summary>The edge of the road beside the kerb, as seen from the start and from the end of the road.</summary>
        internal readonly RoadEdge Start, End;

        internal Porebrik(RoadEdge start, RoadEdge end) => (Start, End) = (start, end);

        /// <summary>The curve parameters of the road between which the kerb is drawn.</summary>
        public float FromT => Start.Crop;
        public float ToT => 1 - End.Crop;
    }

    /// <summary>The kerbs on the left and on the right, as seen from the start of the road. Only available if <see cref="Curve"/> isn't null.</summary>
    public Porebrik Left => new(_fromStart!.Left, _fromEnd!.Right);
    public Porebrik Right => new(_fromStart!.Right, _fromEnd!.Left);

    /// <summary>Makes a kerb begin at a curve parameter, because other roads cover the part before it.</summary>
    public void SkipCurbside(Node crossroads, bool left, float crop) => (left ? GetLeg(crossroads).Left : GetLeg(crossroads).Right).Crop = crop;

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
            AddKerb(meshBuilder, curbside, Left, isRight: false);
        AddCorner(meshBuilder, curbside, Right.Start.Corner);
        if (!node.HasFlag(Node.NodeFlags.HideRightCurbside))
            AddKerb(meshBuilder, curbside, Right, isRight: true);
        AddCorner(meshBuilder, curbside, Left.End.Corner);
    }

    void AddKerb(MeshBuilder meshBuilder, CurbsideDescription curbside, Porebrik kerb, bool isRight)
    {
        Vector3[] line = [.. kerb.Start.Points.Crop(kerb.FromT, kerb.ToT).Select(sample => sample.v)];
        // Other roads can cover the whole side.
        if (line.Length < 2)
            return;
        var (from, to) = (kerb.Start.Joint, kerb.End.Joint);
        line[0] = from?.Point ?? line[0];
        line[^1] = to?.Point ?? line[^1];
        // The direction of each joint leads away from its crossroads. At the end of the road, that is backwards.
        RoadGenerator.GenerateCurbsideExt(meshBuilder, line, curbside, Color.White, loop: false, invertUV: isRight, from?.Direction, -to?.Direction);
    }

    /// <summary>Draws the kerb around a corner, if there is one. It is always to the right of its points.</summary>
    static void AddCorner(MeshBuilder meshBuilder, CurbsideDescription curbside, KerbCorner? corner)
    {
        if (corner != null)
            RoadGenerator.GenerateCurbsideExt(
                meshBuilder, corner.Points, curbside, Color.White, loop: false, invertUV: true, corner.DirFirst, corner.DirLast);
    }
}
