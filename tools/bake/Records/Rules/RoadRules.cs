/*
 * Compares sets of cells: those of the road blocks, those of the areas that players can own, the
 * roads of a new farm and the roads drawn in blockMap. The first loop of Check must run before the
 * rest, because it fills the set of block cells while it tests them.
 */
namespace Corvane.Bake.Records.Rules;

/// <summary>Checks that players can draw roads on all land that they can own, and that new farms have roads between the areas.</summary>
static class RoadRules
{
    /// <summary>The maximum number of cells in a road block, a rectangle that can contain roads. Profiles store one bit for each cell.</summary>
    const int CellsInBlock = 32;

    public static void Check(Design design)
    {
        var land = design.One<LandData>();
        var farm = design.Settings.homeScene;
        var cells = new HashSet<Vector2Int>();
        foreach (var block in land.roadBlocks)
        {
            design.Expect(block.rect.width * block.rect.height <= CellsInBlock, land, $"road block {block.id} has more than {CellsInBlock} cells");
            // Add returns false for a cell that another block already has, which reveals the
            // overlap. All stops at the first bad cell, so the rest of that block is missing from
            // the set, and later checks may report it too.
            design.Expect(block.rect.Cells.All(cell => farm.fullSize.Contains(cell) && cells.Add(cell)), land,
                $"road block {block.id} extends beyond the farm or overlaps another block");
        }
        // Cell finds a block by its number with Single, which throws if two blocks match.
        design.Expect(land.roadBlocks.DistinctBy(block => block.id).Count() == land.roadBlocks.Length, land, "two road blocks have the same number");

        var owned = farm.expansions.SelectMany(area => area.rect.Cells).ToHashSet();
        design.Expect(cells.IsSupersetOf(owned), land, "some cells of the farm's areas belong to no road block, so players couldn't draw roads there");
        var lanes = farm.startRoads.SelectMany(road => road.RoadIndexes.Select(index => Cell(land, road.RoadBlockId, index))).ToHashSet();
        design.Expect(lanes.SetEquals(cells.Except(owned)), farm,
            "the roads of a new farm must fill the space between the areas, because players can't draw roads there");

        var ground = land.blockMap;
        bool isWhole = ground.rows.All(row =>
            row.Length == ground.Area.width && row.All(letter => letter == '.' || ground.tiles.Any(tile => tile.letter == $"{letter}")));
        design.Expect(isWhole, land, "a row of blockMap has the wrong length, or contains a letter without a tile");
        // A broken map isn't read. The roads are then compared with themselves, so the check below
        // adds no second error.
        var drawn = isWhole ? ground.Cells.Where(entry => land.roadBlocks.Any(block => block.road == entry.Tile)).Select(entry => entry.Cell) : lanes;
        design.Expect(lanes.SetEquals(drawn), land, "blockMap must contain the roads of a new farm, and no others");
    }

    static Vector2Int Cell(LandData land, int block, int index)
    {
        var rect = land.roadBlocks.Single(other => other.id == block).rect;
        // Indexes run along the rows. In a block of width 8, index 19 is 3 cells along x and 2
        // along y from the corner.
        return new(rect.x + index % rect.width, rect.y + index / rect.width);
    }
}
