using Corvane.World;

namespace Corvane.Streets;

/// <summary>Draws a crossroads, a bend, or the end of a road. If the roads form a straight line, there can also be a crosswalk.</summary>
/// <remarks>Drawing a crossroads also shortens its roads and links their edges, so the roads must be prepared before and drawn afterwards.</remarks>
public sealed class CrossroadsCityPolygon(Node node) : CityPolygon
{
    /// <summary>A road at the crossroads: the start of its centre line (<c>Rim</c>), its direction there, and the points of both sides.</summary>
    /// <remarks>Curve parameters are 0 at this crossroads and 1 at the other end of the road. Left and right are as seen from the crossroads.</remarks>
    sealed record Leg(RoadCityPolygon Road, Vector3 Rim, Vector3 Direction, (Vector3 point, float t)[] Left, (Vector3 point, float t)[] Right)
    {
        /// <summary>The direction in which the road leaves the crossroads, in degrees from 0 to 360.</summary>
        public float Heading { get; } = MathUtils.Mod(Direction.Angle(), 360);

        /// <summary>The curve parameters at which the edges of the road begin. Before that, they would overlap with other roads.</summary>
        public float LeftCrop, RightCrop;

        /// <summary>The curve parameter at which the road's own surface begins.</summary>
        public float Crop => MathF.Max(LeftCrop, RightCrop);
    }

    /// <summary>The number of points in the outline of a crossroads' round centre.</summary>
    const int RoundPoints = 12;

    /// <summary>Whether the crossroads has a <see cref="RoadSurfaceDescription.crossDecorator"/> like a crosswalk. Traffic can't turn around there.</summary>
    public bool Crosswalk { get; private set; }

    /// <summary>Returns whether a line crosses another one, and the parameter of the first intersection on the first line. Otherwise, it is 1.</summary>
    public static bool FirstIntersection((Vector3 point, float t)[] owner, (Vector3 point, float t)[] points, out float resultT)
    {
        resultT = 1;
        bool found = false;
        for (int i = 0; i + 1 < owner.Length; i++)
        {
            var (from, to) = (owner[i], owner[i + 1]);
            for (int j = 0; j + 1 < points.Length; j++)
            {
                if (!CurveExtensions.IntersectionOfTwoSegments(from.point, to.point, points[j].point, points[j + 1].point, out var meeting))
                    continue;
                float share = Math.Clamp(Vector3.Distance(meeting, from.point) / Vector3.Distance(to.point, from.point), 0, 1);
                resultT = MathF.Min(resultT, float.Lerp(from.t, to.t, share));
                found = true;
            }
        }
        return found;
    }

    protected override void Generate(MeshBuilder meshBuilder, CityBuilder.VisibleModes mode)
    {
        if (node.Desc<RoadSurfaceDescription>() is not { } desc)
            return;
        Leg[] legs = [.. node.EnumerateConnections(Node.NodeType.RoadConnectionNode)
            .Select(connection => connection.node.GetPolygon())
            .OfType<RoadCityPolygon>()
            .Where(road => road.Curve != null)
            .Select(CreateLeg)
            .OrderByDescending(leg => leg.Heading)];
        bool isVisible = mode.HasFlag(CityBuilder.VisibleModes.ShowBycicle) || legs.Any(leg => !leg.Road.IsBicycleRoad);
        if (!isVisible)
        {
            // The search for paths needs to know whether there is a crosswalk, even if it isn't drawn.
            Crosswalk = HasCrosswalk(desc) && legs.Length > 1 && GetAxis(legs) != null;
            return;
        }
        var outline = GetOutline(legs);
        CropRoads(legs);
        bool isPaved = mode.HasFlag(CityBuilder.VisibleModes.Road), isHidden = node.HasFlag(Node.NodeFlags.HideNode);
        for (int i = 0; i < legs.Length && !isHidden; i++)
            LinkCorner(legs[(i + legs.Length - 1) % legs.Length], legs[i], outline);
        if (isPaved && !isHidden)
            AddSurface(meshBuilder, desc, outline);
        if (isPaved)
            AddRoadEnds(meshBuilder, desc, legs);
        if (mode.HasFlag(CityBuilder.VisibleModes.RoadMarking) && legs.Length > 1)
            AddMarkings(meshBuilder, desc, legs);
    }

    Leg CreateLeg(RoadCityPolygon road)
    {
        (Vector3 point, float t)[] middle = [.. road.GetPointsForNode(node)];
        return new(
            road,
            Rim: middle[0].point,
            Direction: (middle[1].point - middle[0].point).Normalized(),
            // The constants name the sides as seen from the other direction.
            Left: [.. road.GetSideForNode(node, RoadCityPolygon.RightSize)],
            Right: [.. road.GetSideForNode(node, RoadCityPolygon.LeftSize)]);
    }

    /// <summary>Returns the convex outline around the round centre and the beginnings of all roads.</summary>
    List<Vector3> GetOutline(Leg[] legs)
    {
        var circle = Enumerable.Range(0, RoundPoints).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / RoundPoints);
            return node.Position + new Vector3(cos, 0, -sin) * node.size;
        });
        var corners = legs.SelectMany(leg => new[] { leg.Right[0].point, leg.Left[0].point });
        return MeshUtils.MakeConvexPolygon([.. corners, .. circle], new MeshUtils.QuickHullVector3());
    }

    /// <summary>Shortens roads that overlap, so that each begins where they separate.</summary>
    void CropRoads(Leg[] legs)
    {
        foreach (var leg in legs)
        {
            foreach (var other in legs)
                if (other != leg)
                {
                    leg.LeftCrop = MathF.Max(leg.LeftCrop, GetOverlap(leg.Left, other));
                    leg.RightCrop = MathF.Max(leg.RightCrop, GetOverlap(leg.Right, other));
                }
            leg.Road.CropForNode(node, leg.Crop);
            if (leg.LeftCrop > 0)
                leg.Road.SkipCurbside(node, left: true, leg.LeftCrop);
            if (leg.RightCrop > 0)
                leg.Road.SkipCurbside(node, left: false, leg.RightCrop);
        }
    }

    /// <summary>Returns the curve parameter up to which one side of a road overlaps another road, or 0.</summary>
    static float GetOverlap((Vector3 point, float t)[] side, Leg other)
    {
        float left = FirstIntersection(side, other.Left, out float atLeft) ? atLeft : 0;
        float right = FirstIntersection(side, other.Right, out float atRight) ? atRight : 0;
        return MathF.Max(left, right);
    }

    /// <summary>Connects the left edge of a road with the right edge of the next road to its left.</summary>
    void LinkCorner(Leg from, Leg to, List<Vector3> outline)
    {
        const float Touching = .1f, Same = .01f;
        var (begin, beginDirection) = from.Left.FindValue(from.LeftCrop);
        var (end, endDirection) = to.Right.FindValue(to.RightCrop);
        if (Vector3.Distance(begin, end) <= Touching)
        {
            var corner = CurveExtensions.IntersectionOfTwoLines(begin, beginDirection, end, endDirection) ?? (begin + end) / 2;
            JoinEdges(from, to, corner, beginDirection, endDirection);
            return;
        }
        // The edge follows the part of the outline beyond the straight line from begin to end. There, the angles to that line are positive, and they
        // get smaller towards the end. Both ends are skipped, because the outline often contains them, too.
        var between = outline.Where(point => Vector3.Distance(point, begin) > Same && Vector3.Distance(point, end) > Same)
            .Select(point => (point, angle: SignedAngle(end - begin, point - begin)))
            .Where(corner => corner.angle > 0)
            .OrderByDescending(corner => corner.angle)
            .Select(corner => corner.point);
        to.Road.LinkRoad(node, [begin, .. between, end], -beginDirection, endDirection);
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

    /// <summary>Draws a crosswalk, for example, if the roads form a straight line. Without one, connects the markings of all roads.</summary>
    void AddMarkings(MeshBuilder meshBuilder, RoadSurfaceDescription desc, Leg[] legs)
    {
        if (GetAxis(legs) is { } axis)
            CrossroadDecorator(desc, meshBuilder, axis);
        if (!Crosswalk && desc.connection is RoadConnectionDescription { roadMarking: { } marking })
            JoinMarkings(meshBuilder, marking, legs);
    }

    /// <summary>Draws the <see cref="RoadSurfaceDescription.crossDecorator"/>, such as a crosswalk, if there is one. Updates <see cref="Crosswalk"/>.</summary>
    void CrossroadDecorator(RoadSurfaceDescription desc, MeshBuilder meshBuilder, float averageAngle)
    {
        Crosswalk = HasCrosswalk(desc);
        if (!Crosswalk)
            return;
        var decorator = desc.crossDecorator!;
        var uv = RoadGenerator.RoadUVGenerator(decorator);
        Vector3 along = MathUtils.ToVector3(averageAngle) * desc.size, side = CurveExtensions.GetSide(along) * desc.size;
        var middle = node.Position + Vector3.UnitY * decorator.y_offset;
        using (meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Marker))
            meshBuilder.AddQuad(
                middle + along + side, middle + along - side, middle - along + side, middle - along - side, Vector3.UnitY, Color.White,
                uv(0, 0), uv(1, 0), uv(0, 1), uv(1, 1));
    }

    bool HasCrosswalk(RoadSurfaceDescription desc) => desc.crossDecorator != null && !node.HasFlag(Node.NodeFlags.HideDecorator);

    /// <summary>Continues the markings of the roads over the crossroads, from each road to every other one.</summary>
    void JoinMarkings(MeshBuilder meshBuilder, RoadMarkingDescription marking, Leg[] legs)
    {
        // Roads that begin so close together leave in almost the same direction, so no traffic turns from one to the other.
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
