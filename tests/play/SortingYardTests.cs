using Corvane.Gui.Games;
using Engine;

namespace Corvane.Play;

/// <summary>Plays in a real window: wins a round of the tile puzzle in the sorting yard.</summary>
public sealed class SortingYardTests
{
    [Fact]
    public void PlayerWinsARoundInTheSortingYard()
    {
        using var farm = new PlayedFarm("sorting");
        var game = farm.Window;
        farm.RestartLater(4, "sortingYard.json");
        game.Click(() => Farm.Part<BlastButton>());
        game.WaitUntil(() => Farm.Top is BlastStartScreen);
        farm.TakePicture("yard");
        game.Click(() => Yard.StartButton);
        game.WaitUntil(() => Yard.IsReady);
        farm.TakePicture("board");
        while (game.Ask(() => Yard.IsReady) == bool.TrueString)
        {
            game.Click(() => Yard.LargestGroup);
            game.WaitUntil(() => Yard.IsReady || Farm.Top is AwardsScreen or BlastMovesScreen);
            if (game.Ask(() => Farm.Top is BlastMovesScreen) == bool.TrueString)
            {
                farm.TakePicture("tea");
                game.Click(() => Farm.Top is BlastMovesScreen { BuyButton: var button } ? button : null);
                game.WaitUntil(() => Yard.IsReady);
            }
        }
        farm.TakePicture("sorted");
        game.Click(() => Farm.MainButton);
        game.WaitUntil(() => Farm.Top is BlastStartScreen && !DropSystem.Active);
        farm.TakePicture("again");
        farm.ClosePanel();
    }

    /// <summary>Finds objects of the sorting yard in the game. This code runs in the game's process, not in the test's.</summary>
    static class Yard
    {
        public static Component? StartButton => (Farm.Top as BlastStartScreen)?.StartButton;

        /// <summary>Whether the player can remove tiles now.</summary>
        public static bool IsReady => Farm.Top is BlastScreen { State: BlastScreen.StateType.Idle, Board.IsLocked: false };

        public static Component? LargestGroup => Farm.Top is BlastScreen { Level: { field: { } cells } level } board
            ? board.Board.GetView(
                cells.TilesAndPositions
                    .Where(cell => level.CanRemove(cell.tile, cell.position))
                    .MaxBy(cell => CountGroup(cells, cell.tile, cell.position)).position)
            : null;

        static int CountGroup(BlastField field, BlastTile tile, Vector2Int position)
        {
            var group = new List<Vector2Int>();
            field.CollectSameNeighbors(tile.Id, position, group);
            return group.Count;
        }
    }
}
