namespace Corvane.Modules;

// The end of a game in events with the tile puzzle.
public sealed partial class Promotions
{
    /// <summary>The result of a game of the tile puzzle. The client reports the numbers of moves to analytics.</summary>
    public sealed class BlastCompleteMinigameResponse : CompleteMinigameResponse
    {
        /// <summary>The number of moves that the player got for continuing the game, without those for rewarded videos.</summary>
        public int BoughtMoves;

        /// <summary>The number of moves at the start of the game.</summary>
        public int StartMoves;

        /// <summary>The number of moves that were left at the end.</summary>
        public int EndMoves;

        public CompleteMinigame.Result result;
    }

    /// <summary>Ends a game of the tile puzzle. The server knows the board, so it decides whether the player has reached all goals.</summary>
    public sealed class BlastEventCompleteMinigame : AsyncRequest<BlastCompleteMinigameResponse>
    {
        public EventData? data;

        /// <inheritdoc cref="CompleteMinigame.canRestoreExtraLife"/>
        public bool canRestoreExtraLife;

        /// <summary>Whether the player has left the game. It then doesn't count as won, even if the last move has just reached all goals.</summary>
        public bool isQuit;

        protected override async Task Process(Promotions promotions, BlastCompleteMinigameResponse response)
        {
            var running = promotions.GetTimedEventProgress<BlastEventPromoProgress>(data);
            var level = running.GetLevel();
            if (!level.IsStarted)
                Fail("Level not started");
            // No move is possible after the event's end. So a game that is won then was won in time, and still counts.
            if (!level.IsWon && running.EndTime.Passed)
                Fail($"Event {data} has already done");

            // Before the level ends, because that removes the moves of a lost game.
            response.BoughtMoves = level.buyMoves * level.MovesBuyAmount;
            response.StartMoves = level.data.movesLimit;
            response.EndMoves = level.moves;
            response.result = EndLevel(level);
            await running.FinishMinigame(level.levelScore, running.CurrentLevelIndex, response.result, canRestoreExtraLife, response);
        }

        /// <summary>Ends the level, and resets it unless all goals are reached.</summary>
        CompleteMinigame.Result EndLevel(EventBlastLevel level)
        {
            bool hasReachedGoals = level.CompleteLevel();
            if (isQuit)
                return CompleteMinigame.Result.Quit;
            return hasReachedGoals ? CompleteMinigame.Result.Win : CompleteMinigame.Result.Failed;
        }
    }
}
