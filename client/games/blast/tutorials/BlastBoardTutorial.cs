using Corvane.Gui.Games;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Explains what is new to the player on a puzzle board: kinds of tiles, and items such as a rake. Each of them is explained only once.</summary>
public static class BlastBoardTutorial
{
    static readonly Lkey tileBubble =
        new("Tutorial.EventBlastTutorial.TileBubble", "Take what lies under a bubble, and it bursts. Clean things are easier to sort.");
    static readonly Lkey tileBox = new("Tutorial.EventBlastTutorial.TileBox", "Take pieces beside a box to open it. Each band takes one more go.");
    static readonly Lkey tileFlowerpot =
        new("Tutorial.EventBlastTutorial.TileFlowerpot", "Take pieces beside a vegetable bed. The third time, the pumpkin is yours.");

    /// <summary>The colour that darkens the other tiles while boxes are explained. Boxes are dark, so they wouldn't stand out with the usual colour.</summary>
    static readonly Color BoxTint = new(.52f, .52f, .52f);

    /// <summary>Starts the tutorials that are due, one after another. Called when a round starts, in the event or in the sorting yard.</summary>
    public static async Task Start(BlastScreen screen, CharacterData character, IEnumerable<BlastExpendableItemData> expendables)
    {
        await Explain(TutorialId.BlastEventBubbleTile, level => level.GetEffectPositions<BlastBubbleEffectData>(), tileBubble);
        await Explain(TutorialId.BlastEventBoxTile, level => level.GetTilePositions<BlastBoxObstacleTileData>(), tileBox, BoxTint);
        await Explain(TutorialId.BlastEventGardenBedTile, level => level.GetTilePositions<BlastGardenBedTileData>(), tileFlowerpot);
        foreach (var expendable in expendables)
            if (Tutorial.InstanceReadonly.CanStart(expendable.TutorialId))
                await TutorialSystem.Start(expendable.TutorialId, () => StepsExpendable(screen, expendable, character), TutorialGroup.Blast);

        async Task Explain(TutorialId id, Func<BlastLevel, Vector2Int[]> find, Lkey text, Color? tint = null)
        {
            if (Tutorial.InstanceReadonly.CanStart(id) && screen.Level is { IsStarted: true } level && find(level) is { Length: > 0 } positions)
                await TutorialSystem.Start(id, () => StepsSpecialTile(screen, positions, text, character, tint), TutorialGroup.Blast);
        }
    }

    /// <summary>Shows a text about some tiles, and darkens all others.</summary>
    /// <param name="tint">The colour that darkens the others, or null for the usual one.</param>
    static async Task StepsSpecialTile(BlastScreen screen, Vector2Int[] positions, Lkey text, CharacterData character, Color? tint)
    {
        screen.Board.SetTutorialTintActive(true, tint);
        using var end = new Finally(() => screen.Alive()?.Board.SetTutorialTintActive(false));
        var step = TutorialSteps.AnyTap().ShowText(text, character, Pivot.bottomLeft);
        foreach (var view in positions.Select(screen.Board.GetView).OfType<BlastTileView>())
        {
            view.SetTutorialTintActive(false);
            _ = step.Highlight(view);
        }
        await step;
    }

    /// <summary>Asks the player to select an item. The tutorial ends before the player uses it.</summary>
    static async Task StepsExpendable(BlastScreen screen, BlastExpendableItemData expendable, CharacterData character)
    {
        var view = screen.GetExpendableView(expendable) ?? throw new AbortTutorialException("No expendable view");
        await TutorialSteps.ForceClickUI(view, pivot: Pivot.middleLeft, animate: false).ShowText(expendable.tutorialKey, character, Pivot.bottomLeft);
    }
}
