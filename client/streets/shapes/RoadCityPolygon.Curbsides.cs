using Corvane.World;

namespace Corvane.Streets;

// Draws the kerbs of the road. The crossroads at both ends are drawn first, and store in the road's edges (RoadEdge) how the kerbs end there.
public sealed partial class RoadCityPolygon
{
    /// <summary>The kerbs on the left and on the right, as seen from the start of the road. Only available if <see cref="Curve"/> isn't null.</summary>
    /// <remarks>From the end of the road, left and right are swapped.</remarks>
    public Porebrik Left => new(_fromStart!.Left, _fromEnd!.Right);
    public Porebrik Right => new(_fromStart!.Right, _fromEnd!.Left);

    /// <summary>Draws the kerbs along both sides, which the flags of the road can hide, and those around corners, which are always drawn.</summary>
    void Curbsides(MeshBuilder meshBuilder, RoadConnectionDescription desc)
    {
        if (desc.connection is not CurbsideDescription curbside)
            return;
        using var _ = meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Curbsides);
        if (!node.HasFlag(Node.NodeFlags.HideLeftCurbside))
            Left.AddTo(meshBuilder, curbside, isRight: false);
        // At each crossroads, a road draws only the corner to its right. The next road draws the one to its left.
        _fromStart!.Right.Corner?.AddTo(meshBuilder, curbside);
        if (!node.HasFlag(Node.NodeFlags.HideRightCurbside))
            Right.AddTo(meshBuilder, curbside, isRight: true);
        _fromEnd!.Right.Corner?.AddTo(meshBuilder, curbside);
    }

    /// <summary>The kerb (in Russian, "porebrik") along one side of the road.</summary>
    public sealed class Porebrik
    {
        /// <summary>The edge of the road beside the kerb, as seen from the start and from the end of the road.</summary>
        internal readonly RoadEdge Start, End;

        internal Porebrik(RoadEdge start, RoadEdge end) => (Start, End) = (start, end);

        /// <summary>The curve parameters of the road between which the kerb is drawn. Other roads cover the rest, or even the whole side.</summary>
        public float FromT => Start.Crop;
        public float ToT => 1 - End.Crop;

        internal void AddTo(MeshBuilder meshBuilder, CurbsideDescription curbside, bool isRight)
        {
            Vector3[] line = [.. Start.Points.Crop(FromT, ToT).Select(sample => sample.v)];
            if (line.Length < 2)
                return;
            line[0] = Start.Joint?.Point ?? line[0];
            line[^1] = End.Joint?.Point ?? line[^1];
            // Left and right are swapped at the end of the road, so the cut there leads to the right.
            RoadGenerator.AddCurbside(meshBuilder, line, curbside, Color.White, loop: false, isRight, Start.Joint?.Cut, -End.Joint?.Cut);
        }
    }
}
