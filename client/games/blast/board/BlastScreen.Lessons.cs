using Corvane.Story;

namespace Corvane.Gui.Games;

// What lessons need of the board.
public abstract partial class BlastScreen
{
    /// <summary>The player takes the group that a cell belongs to. Ends when all of it has settled.</summary>
    /// <param name="position">The cell.</param>
    /// <param name="text">What is said.</param>
    /// <param name="character">By whom.</param>
    public async Task RemoveTilesTutorial(Vector2Int position, LString text, CharacterData character)
    {
        var field = Level!.field!;
        var group = new List<Vector2Int>();
        field.CollectSameNeighbors(field.GetTile(position).Id, position, group);
        BlastTileView[] allowed = [.. group.Select(Board.GetView).OfType<BlastTileView>()];
        if (allowed.Length < 2)
            throw new AbortTutorialException("No tiles to remove");
        try
        {
            Board.SetTutorialTintActive(true);
            foreach (var view in allowed)
                view.SetTutorialTintActive(false);
            var step = TutorialSteps.FilterUIClick(pressed => allowed.Any(view => view.Object == pressed));
            for (int i = 0; i < allowed.Length; i++)
                _ = step.AllowUIObject(allowed[i], addArrow: i == 0, Pivot.middleLeft, animate: false);
            await step.ShowText(text, character, position.y < field.height / 2 ? Pivot.bottomRight : Pivot.topRight);
        }
        finally
        {
            if (!IsDestroyed)
                Board.SetTutorialTintActive(false);
        }
        // The click ends the step before it reaches the board.
        int clicked = App.Clock.Frame;
        await TutorialSteps.Condition(() => App.Clock.Frame > clicked && _removing == 0 && !_flights.IsFlying);
    }
}
