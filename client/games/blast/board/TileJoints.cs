namespace Corvane.Gui.Games;

/// <summary>Joins the tiles of a puzzle board: equal tiles that touch are drawn as one block, unless one of them moves on its own.</summary>
sealed class TileJoints(BlastBoard board) : Component, ILateUpdate
{
    bool _areOutdated;

    /// <summary>Requests an update at the end of this frame. Called when a tile changes, or starts or ends a movement.</summary>
    public void Invalidate() => _areOutdated = true;

    public void LateUpdate()
    {
        if (!_areOutdated || board.Level?.field is not { } field)
            return;
        _areOutdated = false;
        foreach (var (_, position) in field.TilesAndPositions)
            if (board.GetView(position) is { } view)
                view.ShowJoints(FindJoints(view, position), animates: board.IsMoving);
    }

    /// <summary>Returns the sides on which a tile is drawn as one block with its neighbours.</summary>
    PieceTileShape.Sides FindJoints(BlastTileView view, Vector2Int position) => PieceTileShape.FindJoints((column, row) =>
        board.GetView(position + new Vector2Int(column, row)) is { } other && view.IsJoined(other));
}
