using System.Diagnostics.CodeAnalysis;

namespace Corvane.Modules;

// Cheats for the sorting puzzle, in the sorting yard and in timed events.
public sealed partial class Cheat
{
    public sealed class BlastPositionResponse : Response
    {
        /// <summary>The position of the best tile to tap, or (-1, -1) if no tile can be removed.</summary>
        public Vector2Int position;
    }

    /// <summary>Creates a new board for the current level in the sorting yard.</summary>
    public sealed class CreateEcoBlastField : ModuleChangeRequest<Blast>
    {
        protected override void ChangeProcess(Blast blast) => Check(blast.level).CreateFiled(null);
    }

    /// <summary>Creates a new board for the current level of a timed event.</summary>
    public sealed class CreateEventBlastField : ModuleChangeRequest<Promotions>
    {
        public EventData? data;

        protected override void ChangeProcess(Promotions promotions) => GetBlastLevel(promotions, data).CreateFiled(null);
    }

    /// <summary>Reaches all goals of the current level in the sorting yard.</summary>
    public sealed class CompleteEcoBlastLevel : ModuleChangeRequest<Blast>
    {
        /// <summary>Whether to set the number of remaining moves to 0, as if the player had won with the last move.</summary>
        public bool lastMove;

        protected override void ChangeProcess(Blast blast) => ForceCompleteBlastLevel(Check(blast.level), lastMove);
    }

    /// <summary>Reaches all goals of the current level of a timed event.</summary>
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

    /// <summary>Shuffles the board in the sorting yard, even if the player can still remove tiles.</summary>
    public sealed class ReshuffleEcoBlastField : ModuleChangeRequest<Blast, Blast.ReshuffleResponse>
    {
        protected override void ChangeProcess(Blast blast, Blast.ReshuffleResponse response) => response.items = Check(blast.level).ReshuffleField(force: true);
    }

    /// <summary>Shuffles the board of a timed event, even if the player can still remove tiles.</summary>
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

    /// <summary>Starts a round of a timed event with the given level.</summary>
    public sealed class CreateEventBlastLevel : ModuleChangeRequest<Promotions>
    {
        public EventData? data;
        public BlastLevelData? level;

        /// <summary>The index of the pool from which the level comes. Negative if it doesn't come from a pool.</summary>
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
