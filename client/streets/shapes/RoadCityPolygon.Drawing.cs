using Corvane.World;

namespace Corvane.Streets;

// Draws the road's surface, its marking, its raised edges, and those around the corners of the crossroads at its ends.
public sealed partial class RoadCityPolygon
{
    protected override void Generate(MeshBuilder meshBuilder, CityBuilder.VisibleModes mode)
    {
        if (Curve == null || node.Desc<RoadConnectionDescription>() is not { } desc)
            return;
        if (IsBicycleRoad && !mode.HasFlag(CityBuilder.VisibleModes.ShowBycicle))
            return;
        if (mode.HasFlag(CityBuilder.VisibleModes.Road) && !node.HasFlag(Node.NodeFlags.HideNode))
            AddSurface(meshBuilder, desc);
        if (mode.HasFlag(CityBuilder.VisibleModes.RoadMarking))
            RoadMarking(meshBuilder, desc);
        if (mode.HasFlag(CityBuilder.VisibleModes.Curbside))
            Curbsides(meshBuilder, desc);
    }

    void AddSurface(MeshBuilder meshBuilder, RoadConnectionDescription desc)
    {
        // These are the same points as those of the crossroads at the ends of the road. Otherwise, there would be gaps.
        var stripe = Curve!.Stripe(Points.Crop(FromT, ToT), Size);
        meshBuilder.AddStripe(stripe.Select(edge => (edge.right, edge.left, edge.offset)), RoadGenerator.RoadUVGenerator(desc), lift: default);
    }

    /// <summary>Draws the marking along the whole road, including its ends that belong to the crossroads.</summary>
    void RoadMarking(MeshBuilder meshBuilder, RoadConnectionDescription desc)
    {
        if (desc.roadMarking is not { } marking)
            return;
        using var _ = meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Marker);
        meshBuilder.AddMarking(Curve!, marking);
    }

    /// <summary>Draws the raised edges. Those around corners are also drawn if the flags of the road hide the edge beside it.</summary>
    void Curbsides(MeshBuilder meshBuilder, RoadConnectionDescription desc)
    {
        if (desc.connection is not CurbsideDescription curbside)
            return;
        using var _ = meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Curbsides);
        if (!node.HasFlag(Node.NodeFlags.HideLeftCurbside))
            AddEdge(meshBuilder, curbside, Left);
        AddCorner(meshBuilder, curbside, Left);
        if (!node.HasFlag(Node.NodeFlags.HideRightCurbside))
            AddEdge(meshBuilder, curbside, Right);
        AddCorner(meshBuilder, curbside, Right);
    }

    /// <summary>Draws the raised edge along one side of the road.</summary>
    void AddEdge(MeshBuilder meshBuilder, CurbsideDescription curbside, Porebrik edge)
    {
        bool isLeft = edge == Left;
        Vector3[] line = [.. GetSide((Node)Curve!.StartNode!, isLeft).Crop(edge.FromT, edge.ToT).Select(sample => sample.v)];
        if (line.Length < 2)
            return;
        line[0] = edge.JoinFrom?.Point ?? line[0];
        line[^1] = edge.JoinTo?.Point ?? line[^1];
        RoadGenerator.GenerateCurbsideExt(
            meshBuilder, line, curbside, Color.White, loop: false, invertUV: !isLeft, edge.JoinFrom?.Direction, edge.JoinTo?.Direction);
    }

    /// <summary>Draws the raised edge around a corner of a crossroads, if there is one. It is always to the right of its points.</summary>
    static void AddCorner(MeshBuilder meshBuilder, CurbsideDescription curbside, Porebrik edge)
    {
        if (edge.Points != null)
            RoadGenerator.GenerateCurbsideExt(meshBuilder, edge.Points, curbside, Color.White, loop: false, invertUV: true, edge.DirFirst, edge.DirLast);
    }
}
