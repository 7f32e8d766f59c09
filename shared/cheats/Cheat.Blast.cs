namespace Corvane.Modules;

// Cheats for the sorting puzzle in the sorting yard. Cheat.EventBlast.cs contains those for timed events.
public sealed partial class Cheat
{
    public sealed class BlastPositionResponse : Response
    {
        /// <summary>The position of the best tile to tap, or (-1, -1) if no tile can be removed.</summary>
        public Vector2Int position;
    }

    /// <summary>Creates a new board for the current level.</summary>
    public sealed class CreateEcoBlastField : ModuleChangeRequest<Blast>
    {
        protected override void ChangeProcess(Blast blast) => blast.GetLevel().CreateFiled(predefinedField: null);
    }

    /// <summary>Reaches all goals of the current level.</summary>
    public sealed class CompleteEcoBlastLevel : ModuleChangeRequest<Blast>
    {
        /// <summary>Whether to set the number of remaining moves to 0, as if the player had won with the last move.</summary>
        public bool lastMove;

        protected override void ChangeProcess(Blast blast) => ForceCompleteBlastLevel(blast.GetLevel(), lastMove);
    }

    /// <summary>Sets the number of remaining moves.</summary>
    public sealed class SetEcoBlastMoves : ModuleChangeRequest<Blast>
    {
        public int moves;

        protected override void ChangeProcess(Blast blast) => blast.GetLevel().moves = Math.Max(moves, 0);
    }

    /// <summary>Returns the best tile to tap. Like most cheats, this hint marks the player as a cheater.</summary>
    public sealed class GetEcoBlastBestToRemove : ModuleChangeRequest<Blast, BlastPositionResponse>
    {
        protected override void ChangeProcess(Blast blast, BlastPositionResponse response) => response.position = GetTileBestToRemove(blast.GetLevel());
    }

    /// <summary>Shuffles the board, even if the player can still remove tiles.</summary>
    public sealed class ReshuffleEcoBlastField : ModuleChangeRequest<Blast, Blast.ReshuffleResponse>
    {
        protected override void ChangeProcess(Blast blast, Blast.ReshuffleResponse response) => response.items = blast.GetLevel().ReshuffleField(force: true);
    }

    static void ForceCompleteBlastLevel(BlastLevel level, bool lastMove)
    {
        if (lastMove)
            level.moves = 0;
        level.ForceComplete();
    }

    static Vector2Int GetTileBestToRemove(BlastLevel level) => level.GetBestToRemove() ?? new(-1, -1);
}
