/*
 * Turns each move or cheat of an everyday round into an awaited server request, and hands the base
 * class the response, or just the part that the method's result type asks for.
 */
namespace Corvane.Gui.Games;

// The requests of everyday rounds.
public sealed partial class BlastEcoScreen
{
    protected override async Task<Blast.RemoveTileResponse> RemoveTile(int x, int y) => await new Blast.RemoveTile { x = x, y = y };
    /// <summary>
    /// Passes on only the items of the response. They can be null, so callers must handle a missing
    /// list.
    /// </summary>
    protected override async Task<List<BlastField.ReshuffledItem>?> ReshuffleField() => (await new Blast.Reshuffle()).items;
    protected override async Task<Blast.RemoveTileResponse> ApplyExpendableItem(int x, int y, BlastExpendableItemData expendable) =>
        await new Blast.ApplyExpendable { x = x, y = y, expendableItem = expendable };

    /// <summary>
    /// Returns no data, so the caller learns only when the request has ended.
    /// </summary>
    protected override async Task CheatMoves(int moves) => await new Cheat.SetEcoBlastMoves { moves = moves };
    protected override async Task CheatCompleteLevel(bool lastMove) => await new Cheat.CompleteEcoBlastLevel { lastMove = lastMove };
    protected override async Task<List<BlastField.ReshuffledItem>?> CheatReshuffleField() => (await new Cheat.ReshuffleEcoBlastField()).items;
    protected override async Task CheatCreateField() => await new Cheat.CreateEcoBlastField();
    protected override async Task<Vector2Int> CheatGetBlastBestToRemove() => (await new Cheat.GetEcoBlastBestToRemove()).position;
}
