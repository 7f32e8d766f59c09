using Corvane.Story;

namespace Corvane.Gui.Games;

// What lessons need of the board.
public abstract partial class BlastScreen
{
    /// <summary>Darkens all pieces, or none.</summary>
    public void SetTutorialTintActive(bool active, Color? color = null)
    {
        foreach (var view in _field.Elements<BlastTileView>())
            view.SetTutorialTintActive(active, color);
    }

    /// <summary>The player takes a group among some cells. Ends when all of it has settled.</summary>
    /// <param name="positions">The cells. Somebody speaks beside the first one.</param>
    /// <param name="text">What is said.</param>
    /// <param name="character">By whom.</param>
    /// <param name="minCount">So many cells there must be.</param>
    public async Task RemoveTilesTutorial(IReadOnlyList<Vector2Int> positions, LString text, CharacterData character, int minCount)
    {
        BlastTileView[] allowed = [.. positions.Select(GetView).OfType<BlastTileView>()];
        if (allowed.Length < minCount)
            throw new AbortTutorialException("No tiles to remove");
        try
        {
            SetTutorialTintActive(true);
            foreach (var view in allowed)
                view.SetTutorialTintActive(false);
            var step = TutorialSteps.FilterUIClick(pressed => allowed.Any(view => view.Object == pressed));
            for (int i = 0; i < allowed.Length; i++)
                _ = step.AllowUIObject(allowed[i], addArrow: i == 0, Pivot.middleLeft, animate: false);
            bool isAbove = positions[0].y < Level!.field!.height / 2;
            await step.ShowText(text, character, isAbove ? Pivot.bottomRight : Pivot.topRight);
        }
        finally
        {
            if (!IsDestroyed)
                SetTutorialTintActive(false);
        }
        // The click ends the step before it reaches the board.
        int clicked = App.Clock.Frame;
        await TutorialSteps.Condition(() => App.Clock.Frame > clicked && _removing == 0 && !_flights.IsFlying);
    }
}
