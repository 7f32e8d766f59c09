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
        farm.RestartLater(minutes: 4, "sortingYard.json");
        game.Click(() => Screens.Part<BlastButton>());
        game.WaitUntil(() => Screens.Top is BlastStartScreen);
        farm.TakePicture("yard");
        game.Click(() => Yard.StartButton);
        game.WaitUntil(() => Yard.IsReady);
        farm.TakePicture("board");

        while (game.Is(() => Yard.IsReady))
        {
            game.Click(() => Yard.LargestGroup);
            game.WaitUntil(() => Yard.IsReady || Screens.Top is AwardsScreen or BlastMovesScreen);
            if (game.Is(() => Screens.Top is BlastMovesScreen))
                BuyMoves(farm);
        }

        game.WaitUntil(() => Screens.Top is AwardsScreen);
        farm.TakePicture("sorted");
        game.Click(() => Screens.MainButton);
        game.WaitUntil(() => Screens.Top is BlastStartScreen && !DropSystem.Active);
        farm.TakePicture("again");
        farm.ClosePanel();
    }

    /// <summary>Buys more moves when the last one is over, so that the round continues.</summary>
    static void BuyMoves(PlayedFarm farm)
    {
        farm.TakePicture("more-moves");
        farm.Window.Click(() => Yard.BuyMovesButton);
        farm.Window.WaitUntil(() => Yard.IsReady);
    }

    /// <summary>Finds objects of the sorting yard in the game. This code runs in the game's process, not in the test's.</summary>
    static class Yard
    {
        public static Component? StartButton => (Screens.Top as BlastStartScreen)?.StartButton;

        public static Component? BuyMovesButton => (Screens.Top as BlastMovesScreen)?.BuyButton;

        /// <summary>Whether the player can remove tiles now.</summary>
        public static bool IsReady => Screens.Top is BlastScreen { State: BlastScreen.StateType.Idle, Board.IsLocked: false };

        /// <summary>A tile of the largest group that can be removed, or null if the board isn't open.</summary>
        public static Component? LargestGroup => Screens.Top is BlastScreen { Level: { field: { } cells } level } board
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
