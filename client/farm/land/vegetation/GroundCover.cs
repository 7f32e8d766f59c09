namespace Corvane.Farm;

/// <summary>Keeps grass from growing through what stands on the farm.</summary>
sealed class GroundCover(TerrainWorldComponent terrain, HomeSceneGrid grid) : Component, ILateUpdate
{
    Bitmap? _cover;

    /// <summary>Many cells change together, and are looked at once.</summary>
    void ILateUpdate.LateUpdate()
    {
        Enabled = false;
        var area = grid.Rect;
        byte[] pixels = new byte[4 * area.width * area.height];
        for (int i = 0; i < area.width * area.height; i++)
            // The world's z runs against the farm's y.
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
