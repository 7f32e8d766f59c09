using Corvane.World;

namespace Corvane.Farm;

/// <summary>Finds the piece of farm land and the town district to which a point in a block of the terrain belongs.</summary>
sealed class LandLookup
{
    readonly List<(int Id, RectF Area)> _expansions = [];
    readonly List<(int Id, Vector2[] Outline)> _districts = [];

    /// <param name="block">The block. Searches consider only land and districts that touch it.</param>
    /// <param name="knowsDistricts">Whether to look for districts. Otherwise no point belongs to one.</param>
    public LandLookup(RectF block, bool knowsDistricts)
    {
        var areas = GlobalConfigs.Instance.homeScene.expansions;
        for (int id = 0; id < areas.Length; id++)
        {
            var area = areas[id].rect.ToFloatRect();
            // Mirrors the area, because the world's z axis has the opposite direction of the farm's y axis.
            var rect = new RectF(area.X, -area.Top, area.Width, area.Height);
            if (Touches(block, rect.Min, rect.Max))
                _expansions.Add((id, rect));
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

    /// <summary>Returns the id of the farm land at a point, or -1.</summary>
    public int GetExpansionId(Vector2 point)
    {
        foreach (var (id, area) in _expansions)
            if (area.Contains(point))
                return id;
        return -1;
    }

    /// <summary>Returns the id of the town district at a point, or -1.</summary>
    public int GetDistrictId(Vector2 point)
    {
        foreach (var (id, outline) in _districts)
            if (SimpleArea.IsPointInPolygon(point, Array.ConvertAll(outline, corner => corner.ToVector3())))
                return id;
        return -1;
    }

    static bool Touches(RectF block, Vector2 min, Vector2 max) => min.X <= block.Right && max.X >= block.X && min.Y <= block.Top && max.Y >= block.Y;
}
