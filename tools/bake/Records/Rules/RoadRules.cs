namespace Corvane.Bake.Records.Rules;

/// <summary>Roads can be drawn on all land that players can own, and the lanes between the areas are there from the start.</summary>
static class RoadRules
{
    /// <summary>Profiles keep one bit for each cell of a block.</summary>
    const int CellsInBlock = 32;

    public static void Check(Design design)
    {
        var land = design.One<LandData>();
        var farm = design.Settings.homeScene;
        var cells = new HashSet<Vector2Int>();
        foreach (var block in land.roadBlocks)
        {
            design.Expect(block.rect.width * block.rect.height <= CellsInBlock, land, $"road block {block.id} has more than {CellsInBlock} cells");
            design.Expect(block.rect.Cells.All(cell => farm.fullSize.Contains(cell) && cells.Add(cell)), land, $"road block {block.id} leaves the farm or lies on another");
        }
        design.Expect(land.roadBlocks.DistinctBy(block => block.id).Count() == land.roadBlocks.Length, land, "two road blocks have the same number");

        var owned = farm.expansions.SelectMany(area => area.rect.Cells).ToHashSet();
        design.Expect(cells.IsSupersetOf(owned), land, "on some land no road can be drawn");
        var lanes = farm.startRoads.SelectMany(road => road.RoadIndexes.Select(index => Cell(land, road.RoadBlockId, index)));
        design.Expect(lanes.ToHashSet().SetEquals(cells.Except(owned)), farm, "the roads of a new farm should be the lanes between the areas, for nobody can draw one there");
    }

    static Vector2Int Cell(LandData land, int block, int index)
    {
        var rect = land.roadBlocks.Single(other => other.id == block).rect;
        return new(rect.x + index % rect.width, rect.y + index / rect.width);
    }
}
