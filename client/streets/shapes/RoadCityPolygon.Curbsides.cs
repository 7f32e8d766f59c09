using Corvane.World;

namespace Corvane.Streets;

// The kerbs: one along each side of the road, and one around a corner of each of its two crossroads. Their ends depend on the other roads at the
// crossroads. So the crossroads set them, after ResetCurbsides and before Curbsides.
public sealed partial class RoadCityPolygon
{
    /// <summary>The kerb along one side of the road.</summary>
    public sealed class Porebrik
    {
        /// <summary>The curve parameters of the road at which the kerb begins and ends.</summary>
        public float FromT, ToT = 1;

        /// <summary>The points at which the kerb directly meets that of another road, with the mean direction of both. Null if there is none.</summary>
        public (Vector3 Point, Vector3 Direction)? JoinFrom, JoinTo;
    }

    /// <summary>The kerb around a corner of a crossroads, with its directions at the first and at the last point.</summary>
    sealed record Corner(Vector3[] Points, Vector3 DirFirst, Vector3 DirLast);

    /// <summary>The corners that this road draws at its start and at its end. Null if the kerbs of the roads meet directly.</summary>
    Corner? _startCorner, _endCorner;

    /// <summary>The kerbs along both sides, as seen from the start of the road.</summary>
    public Porebrik Left { get; private set; } = new();
    public Porebrik Right { get; private set; } = new();

    /// <summary>Makes a kerb begin at a curve parameter, because other roads cover the part before it.</summary>
    public void SkipCurbside(Node crossroads, bool left, float crop)
    {
        var kerb = GetKerb(crossroads, left);
        if (crossroads == Start)
            kerb.FromT = crop;
        else
            kerb.ToT = 1 - crop;
    }

    /// <summary>Moves the beginning of a kerb to the point where it meets that of another road.</summary>
    /// <remarks>The direction is the mean of both kerbs, away from the crossroads. Its length scales the width of the kerb there.</remarks>
    public void JoinCurbside(Node crossroads, bool left, Vector3 point, Vector3 direction)
    {
        var kerb = GetKerb(crossroads, left);
        if (crossroads == Start)
            kerb.JoinFrom = (point, direction);
        else
            kerb.JoinTo = (point, -direction);
    }

    /// <summary>Adds a kerb around a corner of the crossroads. The road draws it, because the surface of the crossroads has no kerbs.</summary>
    public void LinkRoad(Node crossroads, IEnumerable<Vector3> points, Vector3 dirFirst, Vector3 dirLast)
    {
        var corner = new Corner([.. points], dirFirst, dirLast);
        if (crossroads == Start)
            _startCorner = corner;
        else
            _endCorner = corner;
        // Otherwise, the corner would be missing if only the crossroads has changed.
        Dirty = true;
    }

    /// <summary>Returns the kerb that is on the left or right as seen from a crossroads. At the end of the road, the sides are exchanged.</summary>
    Porebrik GetKerb(Node crossroads, bool left) => left == (crossroads == Start) ? Left : Right;

    void ResetCurbsides()
    {
        Left = new();
        Right = new();
        _startCorner = _endCorner = null;
    }

    /// <summary>Draws all kerbs. The flags of the road can hide those along its sides, but not the corners, which belong to the crossroads.</summary>
    void Curbsides(MeshBuilder meshBuilder, RoadConnectionDescription desc)
    {
        if (desc.connection is not CurbsideDescription curbside)
            return;
        using var _ = meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Curbsides);
        if (!node.HasFlag(Node.NodeFlags.HideLeftCurbside))
            AddKerb(meshBuilder, curbside, Left);
        AddCorner(meshBuilder, curbside, _startCorner);
        if (!node.HasFlag(Node.NodeFlags.HideRightCurbside))
            AddKerb(meshBuilder, curbside, Right);
        AddCorner(meshBuilder, curbside, _endCorner);
    }

    void AddKerb(MeshBuilder meshBuilder, CurbsideDescription curbside, Porebrik kerb)
    {
        bool isRight = kerb == Right;
        Vector3[] line = [.. GetSideForNode(Start, isRight ? -1 : 1).Crop(kerb.FromT, kerb.ToT).Select(sample => sample.v)];
        if (line.Length < 2)
            return;
        line[0] = kerb.JoinFrom?.Point ?? line[0];
        line[^1] = kerb.JoinTo?.Point ?? line[^1];
        RoadGenerator.GenerateCurbsideExt(
            meshBuilder, line, curbside, Color.White, loop: false, invertUV: isRight, kerb.JoinFrom?.Direction, kerb.JoinTo?.Direction);
    }

    /// <summary>Draws the kerb around a corner, if there is one. It is always to the right of its points.</summary>
    static void AddCorner(MeshBuilder meshBuilder, CurbsideDescription curbside, Corner? corner)
    {
        if (corner != null)
            RoadGenerator.GenerateCurbsideExt(
                meshBuilder, corner.Points, curbside, Color.White, loop: false, invertUV: true, corner.DirFirst, corner.DirLast);
    }
}
