namespace Source.Bot;

/// <summary>Plays the puzzle of The Great Sort. The event starts together with the simulation.</summary>
public sealed class Promotions_Bot : BotModule<Promotions>
{
    static BlastEventPromoProgress? Progress => (BlastEventPromoProgress?)InstanceReadonly.simulationPromoProgress;

    static EventBlastLevel? Level
    {
        get
        {
            // This removes the event's scheduled end, so that the bot can play it during the whole simulation.
            Progress?.FinishTime = Timestamp.Maximum;
            return Progress?.blastLevel;
        }
    }

    /// <summary>Starts the event for the simulated player. In the game, the client does this with a request that the bot doesn't send.</summary>
    public static void StartEvent(BlastEventData data)
    {
        var progress = PromoProgress.Create(data);
        Promotions.Instance.simulationPromoProgress = progress;
        progress.OnCreate();
        progress.OnAddedInModule();
    }

    public sealed class Start : BotRequest<Promotions.StartMinigame>
    {
        protected override Promotions.StartMinigame? Setup(CorvaneRequestContext context) => Level is { IsStarted: false } ? new() : null;
    }

    public sealed class Complete : BotRequest<Promotions.BlastEventCompleteMinigame>
    {
        protected override Promotions.BlastEventCompleteMinigame? Setup(CorvaneRequestContext context) =>
            Level is { IsStarted: true, CanComplete: true } ? new() : null;
    }

    public sealed class RemoveTile : BotRequest<Promotions.BlastEventRemoveTile>
    {
        protected override Promotions.BlastEventRemoveTile? Setup(CorvaneRequestContext context) =>
            Level is { IsStarted: true, moves: > 0 } level && level.GetBestToRemove() is { } best ? new() { x = best.x, y = best.y } : null;
    }

    public sealed class Reshuffle : BotRequest<Promotions.BlastEventReshuffleField>
    {
        protected override Promotions.BlastEventReshuffleField? Setup(CorvaneRequestContext context) =>
            Level is { IsStarted: true, CanRemoveAny: false } ? new() : null;
    }

    /// <summary>Buys more moves for the puzzle. The bot tries this after all other actions.</summary>
    public sealed class BuyMoves : BotRequest<Promotions.SkipFailRequest>
    {
        public override int simulationPriority => -1000;

        protected override Promotions.SkipFailRequest? Setup(CorvaneRequestContext context) =>
            Level is { IsStarted: true, moves: < 1 } ? new() { count = Math.Max(0, Progress!.GetRedeemIndex()) } : null;
    }
}
