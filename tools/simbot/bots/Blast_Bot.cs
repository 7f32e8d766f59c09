namespace Source.Bot;

/// <summary>Plays the puzzle of the sorting yard. It always chooses the best move that the puzzle's own search finds.</summary>
public sealed class Blast_Bot : BotModule<Blast>
{
    public sealed class Start : BotRequest<Blast.Start>
    {
        protected override Blast.Start? Setup(CorvaneRequestContext context) =>
            InstanceReadonly.level is { IsStarted: false } level && context.Enough(level.LevelCost, priority: 0) ? new() : null;
    }

    public sealed class Complete : BotRequest<Blast.Complete>
    {
        protected override Blast.Complete? Setup(CorvaneRequestContext context) =>
            InstanceReadonly.level is { IsStarted: true, CanComplete: true } ? new() : null;
    }

    public sealed class RemoveTile : BotRequest<Blast.RemoveTile>
    {
        protected override Blast.RemoveTile? Setup(CorvaneRequestContext context) =>
            InstanceReadonly.level is { IsStarted: true, moves: > 0 } level && level.GetBestToRemove() is { } best ? new() { x = best.x, y = best.y } : null;
    }

    public sealed class Reshuffle : BotRequest<Blast.Reshuffle>
    {
        protected override Blast.Reshuffle? Setup(CorvaneRequestContext context) =>
            InstanceReadonly.level is { IsStarted: true, CanRemoveAny: false } ? new() : null;
    }

    /// <summary>Buys more moves for the puzzle. The bot tries this after all other actions.</summary>
    public sealed class BuyMoves : BotRequest<Blast.BuyMoves>
    {
        public override int simulationPriority => -1000;

        protected override Blast.BuyMoves? Setup(CorvaneRequestContext context) => InstanceReadonly.level is { IsStarted: true, moves: <= 0 } ? new() : null;
    }
}
