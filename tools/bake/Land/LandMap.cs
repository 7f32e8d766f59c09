namespace Corvane.Bake.Land;

/// <summary>Determines what is at a point of the land. Positions and distances are in farm cells.</summary>
sealed class LandMap
{
    /// <summary>The minimum distance between a tree and the middle of a street.</summary>
    const float StreetSide = 1.7f;

    readonly LandData _land;
    readonly RectInt _farm;
    readonly IReadOnlyList<RectInt> _areas;

    public LandMap(LandData land, HomeSceneData farm)
    {
        (_land, _farm, _areas) = (land, farm.fullSize, [.. farm.expansions.Select(area => area.rect)]);
        Crossroads = land.crossroads.ToDictionary(crossroad => crossroad.name, crossroad => crossroad.position);
        Waters = [.. land.ground.Where(patch => patch.kind == LandData.GroundKind.Water).Select(patch => (Outline.Rounded(patch.outline), patch.shore))];
    }

    public IReadOnlyDictionary<string, Vector2> Crossroads { get; }
    public IReadOnlyList<(Vector2[] Outline, float Shore)> Waters { get; }

    public RectInt Reach => _land.VisibleArea;

    /// <summary>Returns the name of the region at a point: an area of the farm, such as <c>area3</c>, a district of the town, or <c>meadow</c>.</summary>
    public string RegionAt(Vector2 point)
    {
        for (int i = 0; i < _areas.Count; i++)
            if (point.X > _areas[i].x && point.X < _areas[i].xMax && point.Y > _areas[i].y && point.Y < _areas[i].yMax)
                return $"area{i}";
        return _land.districts.FirstOrDefault(district => Outline.Contains(district.outline, point))?.district.name ?? "meadow";
    }

    public bool IsUnderWater(Vector2 point) => Waters.Any(water => Outline.Contains(water.Outline, point));

    public bool Is(LandData.GroundKind kind, Vector2 point) => _land.ground.Any(patch => patch.kind == kind && Outline.Contains(patch.outline, point));

    /// <summary>Returns the height of the ground at a point. It is 0 except on cliffs.</summary>
    public float HeightAt(Vector2 point) => _land.cliffs.FirstOrDefault(cliff => Outline.Contains(Outline.Rounded(cliff.outline), point))?.height ?? 0;

    /// <summary>Whether a point is so close to the edge of a cliff, above or below it, that no plants grow there.</summary>
    public bool IsCliffSide(Vector2 point) => _land.cliffs.Any(cliff => Outline.Distance(Outline.Rounded(cliff.outline), point) < .75f);

    /// <summary>Whether a tree of the forest can stand at a point: not on the farm, in the town, on a street, or near water or cliffs.</summary>
    public bool IsWood(Vector2 point)
    {
        if (!Is(LandData.GroundKind.Forest, point) || IsCliffSide(point))
            return false;
        if (point.X > _farm.x - .7f && point.X < _farm.xMax + .7f && point.Y > _farm.y - .7f && point.Y < _farm.yMax + .7f)
            return false;
        if (_land.districts.Any(district => Outline.Contains(district.outline, point)))
            return false;
        if (Waters.Any(water => Outline.Contains(Outline.Grown(water.Outline, water.Shore), point)))
            return false;
        return DistanceToStreet(point) > StreetSide;
    }

    /// <summary>Returns the distance between a point and the middle of the nearest street.</summary>
    public float DistanceToStreet(Vector2 point) => _land.streets.Min(street => Distance(point, Crossroads[street.from], Crossroads[street.to]));

    static float Distance(Vector2 point, Vector2 from, Vector2 to)
    {
        float along = Math.Clamp(Vector2.Dot(point - from, to - from) / (to - from).LengthSquared(), 0, 1);
        return Vector2.Distance(point, Vector2.Lerp(from, to, along));
    }
}
