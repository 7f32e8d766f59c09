namespace Corvane.Modules;

// Requests for events with the tile puzzle.
public sealed partial class Promotions
{
    public sealed class BlastCompleteMinigameResponse : CompleteMinigameResponse
    {
        public int BoughtMoves;
        public int StartMoves;
        public int EndMoves;
        public CompleteMinigame.Result result;
    }

    public sealed class BlastEventRemoveTile : Request<Blast.RemoveTileResponse>
    {
        public EventData? data;
        public int x;
        public int y;

        protected override void Process(Promotions promotions, Blast.RemoveTileResponse response) =>
            response.changes = promotions.GetBlastProgress(data).GetLevel().RemoveTile(x, y, TransactionSource.BlastBonusReward);
    }

    public sealed class BlastEventReshuffleField : Request<Blast.ReshuffleResponse>
    {
        public EventData? data;

        protected override void Process(Promotions promotions, Blast.ReshuffleResponse response) =>
            response.items = promotions.GetBlastProgress(data).GetLevel().ReshuffleField();
    }

    public sealed class BlastEventApplyExpendable : Request<Blast.RemoveTileResponse>
    {
        public EventData? data;
        public BlastExpendableItemData? expendableItem;
        public int x;
        public int y;

        protected override void Process(Promotions promotions, Blast.RemoveTileResponse response) =>
            response.changes = promotions.GetBlastProgress(data).ApplyExpendable(expendableItem, x, y);
    }

    /// <summary>Ends a game of the tile puzzle. The server knows the board, so it decides whether the player has won.</summary>
    public sealed class BlastEventCompleteMinigame : AsyncRequest<BlastCompleteMinigameResponse>
    {
        public EventData? data;

        /// <inheritdoc cref="CompleteMinigame.canRestoreExtraLife"/>
        public bool canRestoreExtraLife;

        public bool isQuit;

        protected override async Task Process(Promotions promotions, BlastCompleteMinigameResponse response)
        {
            var running = promotions.GetTimedEventProgress<BlastEventPromoProgress>(data);
            var level = running.GetLevel();
            if (!level.IsStarted)
                Fail("Level not started");
            // No move is possible after the event's end, so a won game was won in time and needs no check.
            if (!level.IsWon)
                CheckTime(running);

            response.BoughtMoves = level.buyMoves * level.MovesBuyAmount;
            response.StartMoves = level.data.movesLimit;
            response.EndMoves = level.moves;
            bool completed = level.CompleteLevel();
            response.result = isQuit ? CompleteMinigame.Result.Quit : completed ? CompleteMinigame.Result.Win : CompleteMinigame.Result.Failed;
            await running.FinishMinigame(level.levelScore, running.CurrentLevelIndex, response.result, canRestoreExtraLife, response);
        }
    }

    BlastEventPromoProgress GetBlastProgress(EventData? data)
    {
        var running = GetTimedEventProgress<BlastEventPromoProgress>(data);
        CheckTime(running);
        return running;
    }

    static void CheckTime(BlastEventPromoProgress running)
    {
        if (running.EndTime.Passed)
            RequestBase.Fail($"Event {running.Data} has already done");
    }
}
