namespace Corvane.Modules;

// Cheats for the sorting puzzle in timed events. Most of them exist for the sorting yard, too: see Cheat.Blast.cs.
public sealed partial class Cheat
{
    /// <summary>Starts a round with the given level.</summary>
    public sealed class CreateEventBlastLevel : ModuleChangeRequest<Promotions>
    {
        public EventData? data;
        public BlastLevelData? level;

        /// <summary>The index of the pool from which the level comes. Negative if it doesn't come from a pool.</summary>
        public int complexity;

        protected override void ChangeProcess(Promotions promotions)
        {
            var progress = GetTimedEventProgress<BlastEventPromoProgress>(promotions, data);
            if (level == null)
                Fail("No level");
            progress.CreateLevel(level, Math.Max(complexity, EventBlastLevel.NoComplexity));
            progress.GetLevel().Start();
        }
    }

    /// <inheritdoc cref="CreateEcoBlastField"/>
    public sealed class CreateEventBlastField : ModuleChangeRequest<Promotions>
    {
        public EventData? data;

        protected override void ChangeProcess(Promotions promotions) => GetBlastLevel(promotions, data).CreateFiled(null);
    }

    /// <inheritdoc cref="CompleteEcoBlastLevel"/>
    public sealed class CompleteEventBlastLevel : ModuleChangeRequest<Promotions>
    {
        public EventData? data;

        /// <inheritdoc cref="CompleteEcoBlastLevel.lastMove"/>
        public bool lastMove;

        protected override void ChangeProcess(Promotions promotions) => ForceCompleteBlastLevel(GetBlastLevel(promotions, data), lastMove);
    }

    /// <inheritdoc cref="SetEcoBlastMoves"/>
    public sealed class SetEventBlastMoves : ModuleChangeRequest<Promotions>
    {
        public EventData? data;
        public int moves;

        protected override void ChangeProcess(Promotions promotions) => GetBlastLevel(promotions, data).moves = Math.Max(moves, 0);
    }

    /// <summary>Sets how many rounds the player has won in a row.</summary>
    public sealed class SetEventBlastStreak : ModuleChangeRequest<Promotions>
    {
        public EventData? data;
        public int streak;

        protected override void ChangeProcess(Promotions promotions)
        {
            var progress = GetTimedEventProgress<BlastEventPromoProgress>(promotions, data);
            progress.PreviousStreak = progress.StreakCount;
            progress.StreakCount = Math.Max(streak, 0);
        }
    }

    /// <inheritdoc cref="GetEcoBlastBestToRemove"/>
    public sealed class GetEventBlastBestToRemove : ModuleChangeRequest<Promotions, BlastPositionResponse>
    {
        public EventData? data;

        protected override void ChangeProcess(Promotions promotions, BlastPositionResponse response) =>
            response.position = GetTileBestToRemove(GetBlastLevel(promotions, data));
    }

    /// <inheritdoc cref="ReshuffleEcoBlastField"/>
    public sealed class ReshuffleEventBlastField : ModuleChangeRequest<Promotions, Blast.ReshuffleResponse>
    {
        public EventData? data;

        protected override void ChangeProcess(Promotions promotions, Blast.ReshuffleResponse response) =>
            response.items = GetBlastLevel(promotions, data).ReshuffleField(force: true);
    }

    /// <summary>Returns the current level of an event. The request fails if there is none.</summary>
    static EventBlastLevel GetBlastLevel(Promotions promotions, EventData? data) =>
        GetTimedEventProgress<BlastEventPromoProgress>(promotions, data).GetLevel();
}
