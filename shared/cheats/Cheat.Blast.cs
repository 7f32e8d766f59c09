using System.Diagnostics.CodeAnalysis;

namespace Corvane.Modules;

// The boards of the sorting puzzle: that of the yard, and that of a running event.
public sealed partial class Cheat
{
    public sealed class BlastPositionResponse : Response
    {
        /// <summary>Below 0 when there is nothing to tap.</summary>
        public Vector2Int position;
    }

    /// <summary>Lays the level's board anew.</summary>
    public sealed class CreateEcoBlastField : ModuleChangeRequest<Blast>
    {
        protected override void ChangeProcess(Blast blast) => Check(blast.level).CreateFiled(null);
    }

    /// <inheritdoc cref="CreateEcoBlastField"/>
    public sealed class CreateEventBlastField : ModuleChangeRequest<Promotions>
    {
        public EventData? data;

        protected override void ChangeProcess(Promotions promotions) => GetBlastLevel(promotions, data).CreateFiled(null);
    }

    /// <summary>Reaches all goals.</summary>
    public sealed class CompleteEcoBlastLevel : ModuleChangeRequest<Blast>
    {
        /// <summary>No move is left.</summary>
        public bool lastMove;

        protected override void ChangeProcess(Blast blast) => ForceCompleteBlastLevel(Check(blast.level), lastMove);
    }

    /// <inheritdoc cref="CompleteEcoBlastLevel"/>
    public sealed class CompleteEventBlastLevel : ModuleChangeRequest<Promotions>
    {
        public EventData? data;

        /// <inheritdoc cref="CompleteEcoBlastLevel.lastMove"/>
        public bool lastMove;

        protected override void ChangeProcess(Promotions promotions) => ForceCompleteBlastLevel(GetBlastLevel(promotions, data), lastMove);
    }

    public sealed class SetEcoBlastMoves : ModuleChangeRequest<Blast>
    {
        public int moves;

        protected override void ChangeProcess(Blast blast) => Check(blast.level).moves = Math.Max(moves, 0);
    }

    public sealed class SetEventBlastMoves : ModuleChangeRequest<Promotions>
    {
        public EventData? data;
        public int moves;

        protected override void ChangeProcess(Promotions promotions) => GetBlastLevel(promotions, data).moves = Math.Max(moves, 0);
    }

    public sealed class GetEcoBlastBestToRemove : ModuleChangeRequest<Blast, BlastPositionResponse>
    {
        protected override void ChangeProcess(Blast blast, BlastPositionResponse response) => response.position = GetTileBestToRemove(Check(blast.level));
    }

    public sealed class GetEventBlastBestToRemove : ModuleChangeRequest<Promotions, BlastPositionResponse>
    {
        public EventData? data;

        protected override void ChangeProcess(Promotions promotions, BlastPositionResponse response) =>
            response.position = GetTileBestToRemove(GetBlastLevel(promotions, data));
    }

    /// <summary>Also while there is something to take.</summary>
    public sealed class ReshuffleEcoBlastField : ModuleChangeRequest<Blast, Blast.ReshuffleResponse>
    {
        protected override void ChangeProcess(Blast blast, Blast.ReshuffleResponse response) => response.items = Check(blast.level).ReshuffleField(force: true);
    }

    /// <inheritdoc cref="ReshuffleEcoBlastField"/>
    public sealed class ReshuffleEventBlastField : ModuleChangeRequest<Promotions, Blast.ReshuffleResponse>
    {
        public EventData? data;

        protected override void ChangeProcess(Promotions promotions, Blast.ReshuffleResponse response) =>
            response.items = GetBlastLevel(promotions, data).ReshuffleField(force: true);
    }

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

    /// <summary>Begins a round of a chosen level.</summary>
    public sealed class CreateEventBlastLevel : ModuleChangeRequest<Promotions>
    {
        public EventData? data;
        public BlastLevelData? level;

        /// <summary>Below 0 for a level of no pool.</summary>
        public int complexity;

        protected override void ChangeProcess(Promotions promotions)
        {
            var progress = GetTimedEventProgress<BlastEventPromoProgress>(promotions, data);
            progress.CreateLevel(Check(level), Math.Max(complexity, EventBlastLevel.NoComplexity));
            progress.blastLevel!.Start();
        }
    }

    static EventBlastLevel GetBlastLevel(Promotions promotions, EventData? data) =>
        Check(GetTimedEventProgress<BlastEventPromoProgress>(promotions, data).blastLevel);

    static void ForceCompleteBlastLevel(BlastLevel level, bool lastMove)
    {
        if (lastMove)
            level.moves = 0;
        level.ForceComplete();
    }

    static Vector2Int GetTileBestToRemove(BlastLevel level) => level.GetBestToRemove() ?? new(-1, -1);

    static T Check<T>([NotNull] T? level) where T : class => level ?? throw new AssertionException("No level");
}
