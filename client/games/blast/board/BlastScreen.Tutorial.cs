using Corvane.Story;

namespace Corvane.Gui.Games;

// Tutorial steps that need access to the board.
public abstract partial class BlastScreen
{
    /// <summary>Tells the player to remove a block, and completes when the animations of that move have ended.</summary>
    public async Task RemoveTilesTutorial(Vector2Int position, LString text, CharacterData character)
    {
        BlastTileView[] allowed = [.. Level!.GetBlock(position).Select(Board.GetView).OfType<BlastTileView>()];
        if (allowed.Length < 2)
            throw new AbortTutorialException("No tiles to remove");
        using (new Finally(() => this.Alive()?.Board.SetTutorialTintActive(false)))
        {
            Board.SetTutorialTintActive(true);
            foreach (var view in allowed)
                view.SetTutorialTintActive(false);
            var step = TutorialSteps.FilterUIClick(pressed => allowed.Any(view => view.Object == pressed));
            for (int i = 0; i < allowed.Length; i++)
                _ = step.AllowUIObject(allowed[i], addArrow: i == 0, Pivot.middleLeft, animate: false);
            await step.ShowText(text, character, position.y < Level.field!.height / 2 ? Pivot.bottomRight : Pivot.topRight);
        }
        int clicked = App.Clock.Frame;
        await TutorialSteps.Condition(() => App.Clock.Frame > clicked && _removing == 0 && !_flights.IsFlying);
    }
}
