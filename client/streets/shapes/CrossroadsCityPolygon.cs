using Corvane.World;

namespace Corvane.Streets;

/// <summary>Draws the place where roads meet: a crossroads, a bend, or the end of a single road. A <see cref="RoadLeg"/> is one of these roads.</summary>
/// <remarks>Also changes the roads, which overlap here (parts Roads and Corners). So prepare them before drawing the crossroads, and draw them later.</remarks>
public sealed partial class CrossroadsCityPolygon(Node node) : CityPolygon
{
    /// <summary>Whether there is a crosswalk or a similar <see cref="RoadSurfaceDescription.crossDecorator"/>. Traffic can't turn around there.</summary>
    public bool Crosswalk { get; private set; }

    protected override void Generate(MeshBuilder meshBuilder, CityBuilder.VisibleModes mode)
    {
        if (node.Desc<RoadSurfaceDescription>() is not { } desc)
            return;
        var legs = FindLegs();
        bool canHaveCrosswalk = desc.crossDecorator != null && !node.HasFlag(Node.NodeFlags.HideDecorator);
        float? crosswalkAngle = canHaveCrosswalk ? GetAxis(legs) : null;
        // Set even if nothing is drawn, because the search for paths needs it.
        Crosswalk = crosswalkAngle != null;
        if (!mode.HasFlag(CityBuilder.VisibleModes.ShowBycicle) && legs.All(leg => leg.Road.IsBicycleRoad))
            return;

        // Null if the space between the roads isn't paved.
        var outline = node.HasFlag(Node.NodeFlags.HideNode) ? null : GetOutline(legs);
        CropRoads(legs);
        if (outline != null)
            LinkCorners(legs, outline);
        if (mode.HasFlag(CityBuilder.VisibleModes.Road))
        {
            if (outline != null)
                AddSurface(meshBuilder, desc, outline);
            AddRoadEnds(meshBuilder, desc, legs);
        }
        if (!mode.HasFlag(CityBuilder.VisibleModes.RoadMarking))
            return;
        if (crosswalkAngle is { } angle)
            CrossroadDecorator(desc, meshBuilder, angle);
        else
            ContinueMarkings(meshBuilder, desc, legs);
    }

    /// <summary>Returns the roads at the crossroads. After each road comes the next one to its left.</summary>
    RoadLeg[] FindLegs() =>
        [.. node.EnumerateConnections(Node.NodeType.RoadConnectionNode)
            .Select(connection => connection.node.GetPolygon())
            .OfType<RoadCityPolygon>()
            .Where(road => road.Curve != null)
            .Select(road => road.GetLeg(node))
            .OrderByDescending(leg => leg.Heading)];

    /// <summary>Returns the convex outline around the round centre and the beginnings of all roads.</summary>
    List<Vector3> GetOutline(RoadLeg[] legs)
    {
        const int RoundPoints = 12;
        var circle = Enumerable.Range(0, RoundPoints).Select(i => node.Position + MathUtils.ToVector3(i * 360f / RoundPoints) * node.size);
        var corners = legs.SelectMany(leg => new[] { leg.Right.Points[0].point, leg.Left.Points[0].point });
        return MeshUtils.MakeConvexPolygon([.. corners, .. circle], new MeshUtils.QuickHullVector3());
    }

    /// <summary>Adds the paving. It overlaps the roads a little, so that no grass is visible in between.</summary>
    void AddSurface(MeshBuilder meshBuilder, RoadSurfaceDescription desc, List<Vector3> outline)
    {
        const float Overlap = 1.015f;
        Vector3[] hull = [.. outline.Select(point => Vector3.Lerp(node.Position, point, Overlap))];
        int[] indices = new Triangulator([.. hull.Select(point => point.ToVector2())]).Triangulate();
        meshBuilder.AddPoints(hull, indices, [.. RoadGenerator.GenerateUV(hull, desc)], Color.White);
    }

    /// <summary>Draws the parts by which <see cref="CropRoads"/> has shortened the roads. They overlap the rest slightly, so that there are no gaps.</summary>
    void AddRoadEnds(MeshBuilder meshBuilder, RoadSurfaceDescription desc, RoadLeg[] legs)
    {
        const float Overlap = .01f;
        var uv = RoadGenerator.GenerateUVFunc(desc);
        foreach (var leg in legs.Where(leg => leg.Crop > 0))
        {
            meshBuilder.StartPair();
            foreach (var (right, left, _, _) in leg.Road.Stripe(node, 0, leg.Crop + Overlap, node.size))
                meshBuilder.AddPair(right, left, Vector3.UnitY, uv(right), uv(left), Color.White);
        }
    }

    /// <summary>Continues the centre lines of the roads, from each road to every other one.</summary>
    void ContinueMarkings(MeshBuilder meshBuilder, RoadSurfaceDescription desc, RoadLeg[] legs)
    {
        if (legs.Length < 2 || desc.connection is not RoadConnectionDescription { roadMarking: { } marking })
            return;
        // Roads that begin closer together than this leave in almost the same direction, so no traffic turns from one to the other.
        const float Touching = .5f;
        var pairs = legs.SelectMany((_, i) => legs[(i + 1)..], (leg, other) => (from: leg.Start, to: other.Start));
        using var _ = meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Marker);
        foreach (var (from, to) in pairs.Where(pair => Vector3.Distance(pair.from, pair.to) > Touching))
            meshBuilder.AddMarking(new BezierCurve(null, null, from, to, node.Position, node.Position), marking);
    }

    /// <summary>Draws the crosswalk as a square. <paramref name="averageAngle"/> is the direction of the road, in degrees.</summary>
    void CrossroadDecorator(RoadSurfaceDescription desc, MeshBuilder meshBuilder, float averageAngle)
    {
        var uv = RoadGenerator.RoadUVGenerator(desc.crossDecorator!);
        var middle = node.Position + Vector3.UnitY * desc.crossDecorator!.y_offset;
        var direction = MathUtils.ToVector3(averageAngle);
        Vector3 along = direction * desc.size, left = CurveExtensions.GetSide(direction) * desc.size;
        Vector3 front = middle + along, back = middle - along;
        using (meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Marker))
            meshBuilder.AddQuad(front + left, front - left, back + left, back - left, Vector3.UnitY, Color.White, uv(0, 0), uv(1, 0), uv(0, 1), uv(1, 1));
    }

    /// <summary>Returns the direction of the straight line that the roads form, from 0 to 180 degrees. Null if they form none.</summary>
    static float? GetAxis(RoadLeg[] legs)
    {
        const float MaxDeviation = 20;
        if (legs.Length < 2)
            return null;
        // Angles are relative to the first road. Otherwise, the average of 1 and 179 degrees would be 90, although both are nearly the same line.
        float first = legs[0].Heading % 180;
        float[] turns = [.. legs.Select(leg => MathUtils.Mod(leg.Heading - first + 90, 180) - 90)];
        float average = turns.Average();
        return turns.All(turn => MathF.Abs(turn - average) < MaxDeviation) ? MathUtils.Mod(first + average, 180) : null;
    }
}
