using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the farm's roads, and the tool with which the player builds and removes them.</summary>
public sealed class RoadTests : GameTests
{
    /// <summary>The indices of two choices of the tool.</summary>
    const int BrickRoad = 1, Remove = 2;

    static Dictionary<Vector2Int, RoadCell> Cells => GameScenePlayerMap.Get()!.RoadCells;
    static HomeSceneGrid Grid => HomeSceneGrid.Get()!;
    static EditRoadEntityTool Tool => MainScreen.Instance!.EditRoadTool;

    /// <summary>The cells on which the player has built a brick road.</summary>
    static IEnumerable<Vector2Int> BrickRoads => Cells.Where(road => road.Value.RoadLvl == RoadLevel.Updated).Select(road => road.Key);

    [Fact]
    public void RoadsOccupyTheirCellsUntilTheyAreRemoved()
    {
        Assert.True(GameScenePlayerMap.Get()!.GetExpansion((ExpansionId)1)!.Unlocked);
        Vector2Int first = new(12, 7), second = new(13, 7);
        SetRoads(RoadLevel.Updated, first, second);
        Assert.False(Grid.CellTest(first, HomeSceneGrid.Flags.Unoccupied));
        Assert.True(RoadBehaviour.TryGetRoadLevel(first, out var level));
        Assert.Equal(RoadLevel.Updated, level);
        // The road continues from each cell to the other one. The neighbour with the larger x is on the side called "left".
        Assert.Equal((RoadBehaviour.DirectionType.Left, RoadBehaviour.DirectionType.Right), (Cells[first].DirType, Cells[second].DirType));
        Assert.Equal(("road3Left", "road3Right"), (GetPicture(first), GetPicture(second)));

        SetRoads(RoadLevel.None, first, second);
        Assert.Equal(HomeSceneGrid.Flags.FarmFree, Grid[first].flags);
    }

    [Fact]
    public void RoadIsBuiltWithADragAndRemovedAgain()
    {
        // The road has a corner at the second cell.
        Vector2Int[] cells = [new(8, 6), new(9, 6), new(9, 5), new(9, 4)];
        WorldController.Instance!.CameraController.SetCameraPosition(FieldSpace.ToWorld(cells[2].ToVector2()));

        StartTool(BrickRoad, cells[0]);
        App.Drag(8, [.. cells.Select(GetScreenPosition)]);
        Assert.Equivalent(cells, BrickRoads, strict: true);
        // A drag back along the road makes it shorter.
        App.Drag(8, GetScreenPosition(cells[3]), GetScreenPosition(cells[2]));
        Assert.Equivalent(cells[..3], BrickRoads, strict: true);
        App.Press(Key.Escape);
        App.Advance(.5f);
        Assert.Empty(BrickRoads);

        StartTool(BrickRoad, cells[0]);
        App.Drag(8, [.. cells.Select(GetScreenPosition)]);
        Click(Tool.ApplyButton);
        Assert.Equivalent(cells, BrickRoads, strict: true);
        Assert.False(Grid.CellTest(cells[1], HomeSceneGrid.Flags.FarmFree));
        Assert.IsType<MainScreen>(Top);

        StartTool(Remove, cells[0]);
        foreach (var cell in cells[1..])
            App.Click(GetScreenPosition(cell));
        Click(Tool.ApplyButton);
        Assert.Empty(BrickRoads);
        Assert.True(Grid.CellTest(cells[0], HomeSceneGrid.Flags.FarmFree));
    }

    /// <summary>Opens the tool, chooses a type of road or the removal, and clicks the first cell.</summary>
    void StartTool(int choice, Vector2Int first)
    {
        Click(MainScreen.Instance!.RoadBuildingButton);
        Click(Tool.KindTiles[choice]);
        App.Click(GetScreenPosition(first));
    }

    /// <summary>Waits until a button has stopped moving, clicks it, and waits until the following animation has ended.</summary>
    void Click(UIComponent button)
    {
        App.Advance(.5f);
        App.Click(button.Rect);
        App.Advance(.5f);
    }

    /// <summary>Builds or removes roads without the tool. All cells must belong to the same block.</summary>
    void SetRoads(RoadLevel level, params Vector2Int[] cells)
    {
        var block = LandData.Instance.roadBlocks.Single(block => block.rect.Contains(cells[0]));
        // The request numbers the cells of a block row by row.
        var indices = cells.Select(cell => (byte)(cell.x - block.rect.x + (cell.y - block.rect.y) * block.rect.width));
        var change = new Roads.RoadsForSet { RoadBlockId = block.id, RoadLevel = (sbyte)level, RoadIndexes = [.. indices] };
        new Roads.SetRoad { roadsForSet = [change] }.Run();
        App.Frames(2);
    }

    static string? GetPicture(Vector2Int cell) => Grid.blockMap.GetTile(cell)?.GetTileData(cell, Grid.blockMap)?.guid;

    static Vector2 GetScreenPosition(Vector2Int cell) =>
        WorldController.Instance!.WorldToScreenPos(FieldSpace.ToWorld(cell.ToVector2() + new Vector2(.5f)));
}
