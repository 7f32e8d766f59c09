namespace Corvane.Modules;

// Cheats for the sorting puzzle in timed events. In each of them, "data" is the event. Cheat.Blast.cs contains those for the sorting yard.
public sealed partial class Cheat
{
    /// <summary>Replaces the current level with the given one, and starts a round.</summary>
    public sealed class CreateEventBlastLevel : ModuleChangeRequest<Promotions>
    {
        public EventData? data;
        public BlastLevelData? level;

        /// <summary>The index of the pool from which the level comes. Negative if it doesn't come from a pool.</summary>
        public int complexity;

        protected override void ChangeProcess(Promotions promotions)
        {
            var progress = GetBlastProgress(promotions, data);
            if (level == null)
                Fail("No level");
            progress.CreateLevel(level, Math.Max(complexity, EventBlastLevel.NoComplexity));
            progress.GetLevel().Start();
        }
    }

    /// <summary>Creates a new board for the current level.</summary>
    public sealed class CreateEventBlastField : ModuleChangeRequest<Promotions>
    {
        public EventData? data;

        protected override void ChangeProcess(Promotions promotions) => GetBlastLevel(promotions, data).CreateFiled(predefinedField: null);
    }

    /// <summary>Reaches all goals of the current level.</summary>
    public sealed class CompleteEventBlastLevel : ModuleChangeRequest<Promotions>
    {
        public EventData? data;

        /// <summary>Whether to set the number of remaining moves to 0, as if the player had won with the last move.</summary>
        public bool lastMove;

        protected override void ChangeProcess(Promotions promotions) => ForceCompleteBlastLevel(GetBlastLevel(promotions, data), lastMove);
    }

    /// <summary>Sets the number of remaining moves.</summary>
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
            var progress = GetBlastProgress(promotions, data);
            progress.PreviousStreak = progress.StreakCount; // As after a round.
            progress.StreakCount = Math.Max(streak, 0);
        }
    }

    /// <summary>Returns the best tile to tap.</summary>
    public sealed class GetEventBlastBestToRemove : ModuleChangeRequest<Promotions, BlastPositionResponse>
    {
        public EventData? data;

        protected override void ChangeProcess(Promotions promotions, BlastPositionResponse response) =>
            response.position = GetTileBestToRemove(GetBlastLevel(promotions, data));
    }

    /// <summary>Shuffles the board, even if the player can still remove tiles.</summary>
    public sealed class ReshuffleEventBlastField : ModuleChangeRequest<Promotions, Blast.ReshuffleResponse>
    {
        public EventData? data;

        protected override void ChangeProcess(Promotions promotions, Blast.ReshuffleResponse response) =>
            response.items = GetBlastLevel(promotions, data).ReshuffleField(force: true);
    }

    /// <summary>Returns the player's progress in an event. The request fails if the event isn't running.</summary>
    static BlastEventPromoProgress GetBlastProgress(Promotions promotions, EventData? data) =>
        GetTimedEventProgress<BlastEventPromoProgress>(promotions, data);

    /// <summary>Returns the current level of an event. The request fails if there is none.</summary>
    static EventBlastLevel GetBlastLevel(Promotions promotions, EventData? data) => GetBlastProgress(promotions, data).GetLevel();
}
