using Corvane.World;

namespace Corvane.Streets;

/// <summary>Draws a crossroads, a bend, or the end of a road. If the roads form a straight line, there can also be a crosswalk.</summary>
public sealed class CrossroadsCityPolygon(Node node) : CityPolygon
{
    /// <summary>A road at the crossroads: the start of its centre line (<c>Rim</c>), its direction there, and the points of both sides.</summary>
    /// <remarks>Curve parameters are 0 at this crossroads and 1 at the other end of the road.</remarks>
    sealed record Leg(RoadCityPolygon Road, Vector3 Rim, Vector3 Direction, (Vector3 point, float t)[] Left, (Vector3 point, float t)[] Right)
    {
        /// <summary>The direction in which the road leaves the crossroads, in degrees from 0 to 360.</summary>
        public float Heading { get; } = MathUtils.Mod(Direction.Angle(), 360);

        /// <summary>The curve parameters at which the surface of the road and its two edges begin. Before that, they would overlap with other roads.</summary>
        public float Crop, LeftCrop, RightCrop;
    }

    /// <summary>The number of points in the outline of a crossroads' round centre.</summary>
    const int RoundPoints = 12;

    /// <summary>Whether the crossroads has a <see cref="RoadSurfaceDescription.crossDecorator"/> like a crosswalk. Traffic can't turn around there.</summary>
    public bool Crosswalk { get; private set; }

    /// <summary>Finds the first intersection of two lines.</summary>
    /// <param name="owner">The points of the first line, with their parameters.</param>
    /// <param name="points">The points of the second line.</param>
    /// <param name="resultT">The parameter of the intersection on the first line, or 1.</param>
    /// <returns>Whether the lines cross each other.</returns>
    public static bool FirstIntersection((Vector3 point, float t)[] owner, (Vector3 point, float t)[] points, out float resultT)
    {
        resultT = 1;
        bool found = false;
        for (int i = 0; i + 1 < owner.Length; i++)
            for (int j = 0; j + 1 < points.Length; j++)
                if (CurveExtensions.IntersectionOfTwoSegments(owner[i].point, owner[i + 1].point, points[j].point, points[j + 1].point, out var meeting))
                {
                    float share = Math.Clamp(Vector3.Distance(meeting, owner[i].point) / Vector3.Distance(owner[i + 1].point, owner[i].point), 0, 1);
                    resultT = MathF.Min(resultT, float.Lerp(owner[i].t, owner[i + 1].t, share));
                    found = true;
                }
        return found;
    }

    protected override void Generate(MeshBuilder meshBuilder, CityBuilder.VisibleModes mode)
    {
        var roads = node.EnumerateConnections(Node.NodeType.RoadConnectionNode).Select(connection => connection.node.GetPolygon()).OfType<RoadCityPolygon>();
        if (node.Desc<RoadSurfaceDescription>() is not { } desc)
            return;
        Leg[] legs = [.. roads.Where(road => road.Curve != null).Select(CreateLeg).OrderByDescending(leg => leg.Heading)];
        if (!mode.HasFlag(CityBuilder.VisibleModes.ShowBycicle) && legs.All(leg => leg.Road.IsBicycleRoad))
        {
            // Bicycle paths aren't drawn, but the search for paths still needs to know whether there is a crosswalk.
            Crosswalk = HasCrosswalk(desc) && legs.Length > 1 && GetAxis(legs) != null;
            return;
        }
        var rim = legs.SelectMany(leg => new[] { leg.Left[0].point, leg.Right[0].point }).Concat(GetCircle());
        var hull = MeshUtils.MakeConvexPolygon([.. rim], new MeshUtils.QuickHullVector3());
        CropRoads(legs);
        bool paved = mode.HasFlag(CityBuilder.VisibleModes.Road), marked = mode.HasFlag(CityBuilder.VisibleModes.RoadMarking) && legs.Length > 1;
        if (!node.HasFlag(Node.NodeFlags.HideNode))
        {
            for (int i = 0; i < legs.Length; i++)
                LinkCorner(legs[(i + legs.Length - 1) % legs.Length], legs[i], hull);
            if (paved)
                AddSurface(meshBuilder, desc, hull);
        }
        if (paved)
            AddRoadEnds(meshBuilder, desc, legs);
        if (marked && GetAxis(legs) is { } axis)
            CrossroadDecorator(desc, meshBuilder, axis);
        if (marked && !Crosswalk && desc.connection is RoadConnectionDescription { roadMarking: { } marking })
            AddMarkings(meshBuilder, marking, legs);
    }

    /// <summary>Draws the <see cref="RoadSurfaceDescription.crossDecorator"/>, such as a crosswalk, if there is one.</summary>
    void CrossroadDecorator(RoadSurfaceDescription desc, MeshBuilder meshBuilder, float averageAngle)
    {
        Crosswalk = HasCrosswalk(desc);
        if (!Crosswalk)
            return;
        var uv = RoadGenerator.RoadUVGenerator(desc.crossDecorator!);
        Vector3 along = MathUtils.ToVector3(averageAngle) * desc.size, side = CurveExtensions.GetSide(along) * desc.size;
        var middle = node.Position + Vector3.UnitY * desc.crossDecorator!.y_offset;
        using (meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Marker))
            meshBuilder.AddQuad(
                middle + along + side, middle + along - side, middle - along + side, middle - along - side, Vector3.UnitY, Color.White,
                uv(0, 0), uv(1, 0), uv(0, 1), uv(1, 1));
    }

    bool HasCrosswalk(RoadSurfaceDescription desc) => desc.crossDecorator != null && !node.HasFlag(Node.NodeFlags.HideDecorator);

    Leg CreateLeg(RoadCityPolygon road)
    {
        (Vector3 point, float t)[] middle = [.. road.GetPointsForNode(node)];
        return new(road, middle[0].point, (middle[1].point - middle[0].point).Normalized(),
            [.. road.GetSideForNode(node, RoadCityPolygon.LeftSize)], [.. road.GetSideForNode(node, RoadCityPolygon.RightSize)]);
    }

    IEnumerable<Vector3> GetCircle() => Enumerable.Range(0, RoundPoints).Select(i =>
    {
        var (sin, cos) = MathF.SinCos(i * MathF.Tau / RoundPoints);
        return node.Position + new Vector3(cos, 0, -sin) * node.size;
    });

    /// <summary>Shortens roads that overlap, so that each begins where they separate.</summary>
    void CropRoads(Leg[] legs)
    {
        foreach (var leg in legs)
        {
            foreach (var other in legs)
                if (other != leg)
                    foreach (var side in new[] { other.Left, other.Right })
                    {
                        if (FirstIntersection(leg.Left, side, out float left))
                            leg.LeftCrop = MathF.Max(leg.LeftCrop, left);
                        if (FirstIntersection(leg.Right, side, out float right))
                            leg.RightCrop = MathF.Max(leg.RightCrop, right);
                    }
            leg.Crop = MathF.Max(leg.LeftCrop, leg.RightCrop);
            leg.Road.CropForNode(node, leg.Crop);
            if (leg.LeftCrop > 0)
                leg.Road.SkipCurbside(node, left: false, leg.LeftCrop);
            if (leg.RightCrop > 0)
                leg.Road.SkipCurbside(node, left: true, leg.RightCrop);
        }
    }

    /// <summary>Connects the raised edges of two neighbouring roads.</summary>
    void LinkCorner(Leg from, Leg to, List<Vector3> hull)
    {
        const float Touching = .1f, Same = .01f;
        var (begin, beginDirection) = from.Right.FindValue(from.RightCrop);
        var (end, endDirection) = to.Left.FindValue(to.LeftCrop);
        if (Vector3.Distance(begin, end) <= Touching)
        {
            var corner = CurveExtensions.IntersectionOfTwoLines(begin, beginDirection, end, endDirection) ?? (begin + end) / 2;
            JoinEdges(from, to, corner, beginDirection, endDirection);
            return;
        }
        // Skips the ends of the new edge, because the outline often contains them, too.
        var between = hull.Where(point => Vector3.Distance(point, begin) > Same && Vector3.Distance(point, end) > Same)
            .Select(point => (point, angle: SignedAngle(end - begin, point - begin)))
            .Where(corner => corner.angle > 0)
            .OrderByDescending(corner => corner.angle);
        to.Road.LinkRoad(node, [begin, .. between.Select(corner => corner.point), end], -beginDirection, endDirection);
    }

    /// <summary>Joins two edges at a corner. Both are cut at the same angle, like the corner of a picture frame.</summary>
    void JoinEdges(Leg from, Leg to, Vector3 corner, Vector3 fromDirection, Vector3 toDirection)
    {
        // Limits how far sharp corners stick out.
        const float Sharpest = .4f;
        var middle = (toDirection - fromDirection).Normalized();
        middle /= MathF.Max(Vector3.Dot(middle, toDirection), Sharpest);
        from.Road.JoinCurbside(node, left: true, corner, -middle);
        to.Road.JoinCurbside(node, left: false, corner, middle);
    }

    /// <summary>Adds the paving. It overlaps the roads a little, so that no grass is visible in between.</summary>
    void AddSurface(MeshBuilder meshBuilder, RoadSurfaceDescription desc, List<Vector3> outline)
    {
        const float Overlap = 1.015f;
        Vector3[] hull = [.. outline.Select(point => Vector3.Lerp(node.Position, point, Overlap))];
        int[] indices = new Triangulator([.. hull.Select(point => point.ToVector2())]).Triangulate();
        Array.Reverse(indices);
        meshBuilder.AddPoints(hull, indices, [.. RoadGenerator.GenerateUV(hull, desc)], Color.White);
    }

    /// <summary>Draws the ends of the roads at this crossroads. They overlap the rest of each road slightly, so that there are no gaps.</summary>
    void AddRoadEnds(MeshBuilder meshBuilder, RoadSurfaceDescription desc, Leg[] legs)
    {
        const float Overlap = .01f;
        var uv = RoadGenerator.GenerateUVFunc(desc);
        foreach (var leg in legs)
            if (leg.Crop > 0)
            {
                meshBuilder.StartPair();
                foreach (var (right, left, _, _) in leg.Road.Stripe(node, 0, leg.Crop + Overlap, node.size))
                    meshBuilder.AddPair(right, left, Vector3.UnitY, uv(right), uv(left), Color.White);
            }
    }

    void AddMarkings(MeshBuilder meshBuilder, RoadMarkingDescription marking, Leg[] legs)
    {
        const float Touching = .5f;
        using (meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Marker))
            for (int i = 0; i < legs.Length; i++)
                for (int j = i + 1; j < legs.Length; j++)
                    if (Vector3.Distance(legs[i].Rim, legs[j].Rim) > Touching)
                        meshBuilder.AddMarking(new BezierCurve(null, null, legs[i].Rim, legs[j].Rim, node.Position, node.Position), marking);
    }

    /// <summary>Returns the common direction of all roads, from 0 to 180 degrees. Null if they don't form a straight line.</summary>
    static float? GetAxis(Leg[] legs)
    {
        const float Straight = 20;
        // Angles are relative to the first road. Otherwise, the average of 1 and 179 degrees would be 90, although both are nearly the same line.
        float first = legs[0].Heading % 180;
        float[] turns = [.. legs.Select(leg => MathUtils.Mod(leg.Heading - first + 90, 180) - 90)];
        float average = turns.Average();
        return turns.All(turn => MathF.Abs(turn - average) < Straight) ? MathUtils.Mod(first + average, 180) : null;
    }

    /// <summary>Returns the angle between two directions as seen from above, from -180 to 180 degrees.</summary>
    static float SignedAngle(Vector3 from, Vector3 to)
    {
        float angle = MathUtils.Rad2Deg(MathF.Acos(Math.Clamp(Vector3.Dot(from.Normalized(), to.Normalized()), -1, 1)));
        return from.Z * to.X - from.X * to.Z < 0 ? -angle : angle;
    }
}
