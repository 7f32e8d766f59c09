using Corvane.World;

namespace Corvane.Streets;

// Draws the kerbs of the road. The crossroads at both ends are drawn first, and store in the road's edges (RoadEdge) how the kerbs end there.
//          _fromStart.Left      _fromEnd.Right
//   start -------------------------------------- end      Left and right are those of traffic that leaves a crossroads,
//          _fromStart.Right     _fromEnd.Left             so each side of the road has two names.
public sealed partial class RoadCityPolygon
{
    /// <summary>The kerbs on the left and on the right, as seen from the start of the road. Only available if <see cref="Curve"/> isn't null.</summary>
    public Porebrik Left => new(_fromStart!.Left, _fromEnd!.Right);
    public Porebrik Right => new(_fromStart!.Right, _fromEnd!.Left);

    void Curbsides(MeshBuilder meshBuilder, RoadConnectionDescription desc)
    {
        if (desc.connection is not CurbsideDescription curbside)
            return;
        using var _ = meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Curbsides);
        if (!node.HasFlag(Node.NodeFlags.HideLeftCurbside))
            Left.AddTo(meshBuilder, curbside, isRight: false);
        // Corners are always drawn. At each crossroads, a road draws only the one to its right, and the next road draws the one to its left.
        _fromStart!.Right.Corner?.AddTo(meshBuilder, curbside);
        if (!node.HasFlag(Node.NodeFlags.HideRightCurbside))
            Right.AddTo(meshBuilder, curbside, isRight: true);
        _fromEnd!.Right.Corner?.AddTo(meshBuilder, curbside);
    }

    /// <summary>The kerb (in Russian, "porebrik") along one side of the road.</summary>
    public sealed class Porebrik
    {
        internal readonly RoadEdge Start, End; // the same edge of the road, as seen from its start and from its end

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
            // Both cuts must lead to the left, as seen from the start. The one at the end leads to the left as seen from there, so it is reversed.
            RoadGenerator.AddCurbside(meshBuilder, line, curbside, Color.White, loop: false, isRight, Start.Joint?.Cut, -End.Joint?.Cut);
        }
    }
}
