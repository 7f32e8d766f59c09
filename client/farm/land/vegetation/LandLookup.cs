using Corvane.World;

namespace Corvane.Farm;

/// <summary>Tells on which area of the farm and in which district of the town a point lies. It looks only at those that touch a block of the land.</summary>
/// <param name="knowsDistricts">Else nothing lies in a district.</param>
sealed class LandLookup(bool knowsDistricts)
{
    /// <summary>Where nobody has a say.</summary>
    const int None = -1;

    readonly List<(int Id, RectF Area)> _expansions = [];
    readonly List<(int Id, Vector2[] Outline)> _districts = [];

    /// <summary>Looks for those around a block of ground.</summary>
    public void Enter(RectF block)
    {
        _expansions.Clear();
        _districts.Clear();
        var areas = GlobalConfigs.Instance.homeScene.expansions;
        for (int id = 0; id < areas.Length; id++)
        {
            var area = areas[id].rect.ToFloatRect();
            // The world's z runs against the farm's y.
            var place = new RectF(area.X, -area.Top, area.Width, area.Height);
            if (Touches(block, place.Min, place.Max))
                _expansions.Add((id, place));
        }
        if (!knowsDistricts)
            return;
        foreach (var district in LandData.Instance.districts)
        {
            Vector2[] outline = [.. district.outline.Select(point => point with { Y = -point.Y })];
            if (Touches(block, outline.Aggregate(Vector2.Min), outline.Aggregate(Vector2.Max)))
                _districts.Add((district.district.Id, outline));
        }
    }

    /// <param name="point">On the ground, along x and z.</param>
    public int GetExpansionId(Vector2 point)
    {
        foreach (var (id, area) in _expansions)
            if (area.Contains(point))
                return id;
        return None;
    }

    /// <inheritdoc cref="GetExpansionId"/>
    public int GetDistrictId(Vector2 point)
    {
        foreach (var (id, outline) in _districts)
            if (SimpleArea.IsPointInPolygon(point, Array.ConvertAll(outline, corner => corner.ToVector3())))
                return id;
        return None;
    }

    static bool Touches(RectF block, Vector2 min, Vector2 max) => min.X <= block.Right && max.X >= block.X && min.Y <= block.Top && max.Y >= block.Y;
}
