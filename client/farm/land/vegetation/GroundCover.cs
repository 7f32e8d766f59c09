namespace Corvane.Farm;

/// <summary>Removes wild plants from the cells that entities and roads cover.</summary>
sealed class GroundCover(TerrainWorldComponent terrain, HomeSceneGrid grid) : Component, ILateUpdate
{
    Bitmap? _cover;

    /// <summary>Tells the terrain which cells entities and roads cover now. Runs at most once per frame, because often many cells change together.</summary>
    void ILateUpdate.LateUpdate()
    {
        Enabled = false;
        var area = grid.Rect;
        byte[] pixels = new byte[4 * area.width * area.height];
        for (int i = 0; i < area.width * area.height; i++)
            // Reads the rows backwards, because the world's z axis has the opposite direction of the farm's y axis.
            if (!grid.CellTest(new Vector2Int(area.x + i % area.width, area.yMax - 1 - i / area.width), HomeSceneGrid.Flags.Unoccupied))
                pixels.AsSpan(4 * i, 4).Fill(255);
        var before = _cover;
        _cover = new(area.width, area.height, pixels) { Name = "Covered ground", IsData = true };
        terrain.SetCover(_cover, new(area.x, -area.yMax, area.width, area.height));
        before?.Dispose();
    }

    protected override void OnCreate()
    {
        Own(grid.Occupied.Follow(() => Enabled = true));
        Own(() => _cover?.Dispose());
    }
}
