using Corvane.World;

namespace Corvane.Streets;

/// <summary>Draws a crossroads, a bend, or the end of a road. If the roads form a straight line, there can also be a crosswalk.</summary>
/// <remarks>
/// Drawing a crossroads also shortens its roads and links their edges, so the roads must be prepared before and drawn afterwards. The other parts
/// contain these changes to the roads. A <see cref="RoadLeg"/> is a road as seen from the crossroads.
/// </remarks>
public sealed partial class CrossroadsCityPolygon(Node node) : CityPolygon
{
    /// <summary>The number of points in the outline of a crossroads' round centre.</summary>
    const int RoundPoints = 12;

    /// <summary>Whether the crossroads has a <see cref="RoadSurfaceDescription.crossDecorator"/> like a crosswalk. Traffic can't turn around there.</summary>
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

        CropRoads(legs);
        var outline = node.HasFlag(Node.NodeFlags.HideNode) ? null : GetOutline(legs);
        if (outline != null)
            for (int i = 0; i < legs.Length; i++)
                LinkCorner(legs[(i + legs.Length - 1) % legs.Length], legs[i], outline);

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
        else if (legs.Length > 1 && desc.connection is RoadConnectionDescription { roadMarking: { } marking })
            JoinMarkings(meshBuilder, marking, legs);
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

    /// <summary>Draws the <see cref="RoadSurfaceDescription.crossDecorator"/>, such as a crosswalk, across the common direction of the roads.</summary>
    void CrossroadDecorator(RoadSurfaceDescription desc, MeshBuilder meshBuilder, float averageAngle)
    {
        var decorator = desc.crossDecorator!;
        var uv = RoadGenerator.RoadUVGenerator(decorator);
        var direction = MathUtils.ToVector3(averageAngle);
        Vector3 along = direction * desc.size, side = CurveExtensions.GetSide(direction) * desc.size;
        var middle = node.Position + Vector3.UnitY * decorator.y_offset;
        using (meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Marker))
            meshBuilder.AddQuad(
                middle + along + side, middle + along - side, middle - along + side, middle - along - side, Vector3.UnitY, Color.White,
                uv(0, 0), uv(1, 0), uv(0, 1), uv(1, 1));
    }

    /// <summary>Continues the markings of the roads over the crossroads, from each road to every other one.</summary>
    void JoinMarkings(MeshBuilder meshBuilder, RoadMarkingDescription marking, RoadLeg[] legs)
    {
        // Roads that begin so close together leave in almost the same direction, so no traffic turns from one to the other.
        const float Touching = .5f;
        using (meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Marker))
            for (int i = 0; i < legs.Length; i++)
                for (int j = i + 1; j < legs.Length; j++)
                    if (Vector3.Distance(legs[i].Rim, legs[j].Rim) > Touching)
                        meshBuilder.AddMarking(new BezierCurve(null, null, legs[i].Rim, legs[j].Rim, node.Position, node.Position), marking);
    }

    /// <summary>Returns the common direction of the roads, from 0 to 180 degrees. Null if they don't form a straight line, or if there is only one.</summary>
    static float? GetAxis(RoadLeg[] legs)
    {
        const float Straight = 20;
        if (legs.Length < 2)
            return null;
        // Angles are relative to the first road. Otherwise, the average of 1 and 179 degrees would be 90, although both are nearly the same line.
        float first = legs[0].Heading % 180;
        float[] turns = [.. legs.Select(leg => MathUtils.Mod(leg.Heading - first + 90, 180) - 90)];
        float average = turns.Average();
        return turns.All(turn => MathF.Abs(turn - average) < Straight) ? MathUtils.Mod(first + average, 180) : null;
    }
}
