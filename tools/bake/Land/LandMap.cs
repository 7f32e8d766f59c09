namespace Corvane.Bake.Land;

/// <summary>Answers what lies at a point of the land. Points count in cells of the farm.</summary>
sealed class LandMap
{
    /// <summary>From the middle of a street to the first tree.</summary>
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

    public RectInt Reach => _land.Reach;

    /// <summary>The part of the land that can be bought or opened as one, by name; the rest is all meadow.</summary>
    public string RegionAt(Vector2 point)
    {
        for (int i = 0; i < _areas.Count; i++)
            if (point.X > _areas[i].x && point.X < _areas[i].xMax && point.Y > _areas[i].y && point.Y < _areas[i].yMax)
                return $"area{i}";
        return _land.districts.FirstOrDefault(district => Outline.Contains(district.outline, point))?.district.name ?? "meadow";
    }

    public bool IsUnderWater(Vector2 point) => Waters.Any(water => Outline.Contains(water.Outline, point));

    public bool Is(LandData.GroundKind kind, Vector2 point) => _land.ground.Any(patch => patch.kind == kind && Outline.Contains(patch.outline, point));

    /// <summary>Of the ground: more than 0 on cliffs.</summary>
    public float HeightAt(Vector2 point) => _land.cliffs.FirstOrDefault(cliff => Outline.Contains(Outline.Rounded(cliff.outline), point))?.height ?? 0;

    /// <summary>On the edge of a cliff or before its foot, where nothing holds.</summary>
    public bool IsCliffSide(Vector2 point) => _land.cliffs.Any(cliff => Outline.Distance(Outline.Rounded(cliff.outline), point) < .75f);

    /// <summary>Room for a tree of the woods: none on the farm, in the town, on streets or near water.</summary>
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

    /// <summary>To the middle of the nearest one.</summary>
    public float DistanceToStreet(Vector2 point) => _land.streets.Min(street => Distance(point, Crossroads[street.from], Crossroads[street.to]));

    static float Distance(Vector2 point, Vector2 from, Vector2 to)
    {
        float along = Math.Clamp(Vector2.Dot(point - from, to - from) / (to - from).LengthSquared(), 0, 1);
        return Vector2.Distance(point, Vector2.Lerp(from, to, along));
    }
}
