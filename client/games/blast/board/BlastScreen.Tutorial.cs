using Corvane.Story;

namespace Corvane.Gui.Games;

// The step with which the tutorials of the puzzle explain a move.
public abstract partial class BlastScreen
{
    /// <summary>Lets the player remove only one certain block, and completes when the animations of that move have ended.</summary>
    /// <param name="position">A cell of the block. The tutorial's arrow points at it.</param>
    /// <param name="text">What the character says until the player clicks.</param>
    public async Task RemoveTilesTutorial(Vector2Int position, LString text, CharacterData character)
    {
        BlastTileView[] block = [.. Level!.GetBlock(position).Select(Board.GetView).OfType<BlastTileView>()];
        if (block.Length < 2)
            throw new AbortTutorialException("No tiles to remove");
        // The character stands in the other half of the window, so that the block stays visible. Row 0 is at the top.
        var corner = position.y < Level.field!.height / 2 ? Pivot.bottomRight : Pivot.topRight;
        using (new Finally(() => this.Alive()?.Board.SetTutorialTintActive(false)))
        {
            Board.SetTutorialTintActive(true);
            var step = TutorialSteps.FilterUIClick(pressed => block.Any(view => view.Object == pressed));
            foreach (var view in block)
            {
                view.SetTutorialTintActive(false);
                _ = step.AllowUIObject(view, addArrow: view == block[0], Pivot.middleLeft, animate: false);
            }
            await step.ShowText(text, character, corner);
        }
        // The click has already started the move. It ends when nothing is being removed and no tile flies to its crate any more.
        await TutorialSteps.Condition(() => _removing == 0 && !_flights.IsFlying);
    }
}
