using Corvane.World;

namespace Corvane.Streets;

// The kerbs along both sides of the road. How they end depends on the other roads at each crossroads. So the crossroads decide that when they are drawn:
// always after OnPrepare, which resets the kerbs, and before the road is drawn.
public sealed partial class RoadCityPolygon
{
    /// <summary>The kerb (in Russian, "porebrik") along one side of the road.</summary>
    public sealed class Porebrik
    {
        /// <summary>The ends of the kerb at the start and at the end of the road.</summary>
        internal readonly KerbEnd Start = new(), End = new();

        /// <summary>The curve parameters of the road between which the kerb is drawn.</summary>
        public float FromT => Start.Crop;
        public float ToT => 1 - End.Crop;
    }

    /// <summary>One end of a kerb, as seen from the crossroads there.</summary>
    internal sealed class KerbEnd
    {
        /// <summary>The curve parameter at which the kerb begins. Other roads cover the part before it.</summary>
        public float Crop;

        /// <summary>The arguments of <see cref="JoinCurbside"/>: where the kerb meets that of another road. Null if it meets none.</summary>
        public (Vector3 Point, Vector3 Direction)? Joint;

        /// <summary>The kerb that leads on around the corner, to the next road. Null if both kerbs meet, and on the left, where the next road has it.</summary>
        public Corner? Corner;
    }

    /// <summary>The kerb around a corner of a crossroads, with its directions at the first and at the last point.</summary>
    internal sealed record Corner(Vector3[] Points, Vector3 DirFirst, Vector3 DirLast);

    /// <summary>The kerbs on the left and on the right, as seen from the start of the road.</summary>
    public Porebrik Left { get; private set; } = new();
    public Porebrik Right { get; private set; } = new();

    /// <summary>Makes a kerb begin at a curve parameter, because other roads cover the part before it.</summary>
    public void SkipCurbside(Node crossroads, bool left, float crop) => GetKerbEnd(crossroads, left).Crop = crop;

    /// <summary>Moves the beginning of a kerb to the point where it meets that of another road.</summary>
    /// <param name="direction">The mean direction of both kerbs, away from the crossroads. Its length scales the width of the kerb there.</param>
    public void JoinCurbside(Node crossroads, bool left, Vector3 point, Vector3 direction) => GetKerbEnd(crossroads, left).Joint = (point, direction);

    /// <summary>Adds a kerb that leads around a corner of the crossroads, from the left kerb of another road to the right kerb of this one.</summary>
    public void LinkRoad(Node crossroads, IEnumerable<Vector3> points, Vector3 dirFirst, Vector3 dirLast) =>
        GetKerbEnd(crossroads, left: false).Corner = new([.. points], dirFirst, dirLast);

    /// <summary>Returns the end of the left or right kerb, as seen from a crossroads. At the end of the road, the sides are exchanged.</summary>
    KerbEnd GetKerbEnd(Node crossroads, bool left) => crossroads == Start ? (left ? Left : Right).Start : (left ? Right : Left).End;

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
        Vector3[] line = [.. GetSideForNode(Start, isRight ? -1 : 1).Crop(kerb.FromT, kerb.ToT).Select(sample => sample.v)];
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
    static void AddCorner(MeshBuilder meshBuilder, CurbsideDescription curbside, Corner? corner)
    {
        if (corner != null)
            RoadGenerator.GenerateCurbsideExt(
                meshBuilder, corner.Points, curbside, Color.White, loop: false, invertUV: true, corner.DirFirst, corner.DirLast);
    }
}
