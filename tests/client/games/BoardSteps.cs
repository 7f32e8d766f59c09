using Corvane.Gui.Games;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Plays on the board of the tile puzzle with clicks.</summary>
static class BoardSteps
{
    /// <summary>Clicks the largest group of tiles that can be removed.</summary>
    /// <param name="app">The running app.</param>
    /// <param name="board">The screen with the board.</param>
    /// <param name="taps">The number of clicks, all at the same position.</param>
    public static void TapLargest(this TestApp app, BlastScreen board, int taps = 1)
    {
        var level = board.Level!;
        var best = level.field!.TilesAndPositions.Where(cell => level.CanRemove(cell.tile, cell.position)).MaxBy(cell =>
        {
            var group = new List<Vector2Int>();
            level.field.CollectSameNeighbors(cell.tile.Id, cell.position, group);
            return group.Count;
        });
        app.Until(() => App.Pointers.TakesClicks(board.Object));
        var position = board.Board.GetView(best.position)!.Rect.ScreenAt(.5f, .5f);
        for (int i = 0; i < taps; i++)
            app.Click(position);
    }

    /// <summary>Waits until the player can continue on the board, after another screen has covered it.</summary>
    public static void WaitForBoard(this TestApp app, BlastScreen board) =>
        app.Until(() => board is { active: true, State: BlastScreen.StateType.Idle });
}
