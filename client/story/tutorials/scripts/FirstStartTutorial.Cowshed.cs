using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Story;

namespace Corvane.Tutorials;

// The third tutorial of a new player, who feeds the cows, ends the wait for their milk, and collects it. The texts' names are the keys of their translations.
public static partial class FirstStartTutorial
{
    static readonly Lkey text3_1 = "The wheat needs time, and the cows need breakfast. Click their shed.";
    static readonly Lkey text3_2 = "Drag the feed over every cow. They don't share.";
    static readonly Lkey text3_3 = "Too slow? Click a cow, then the speed-up button. Today it's free.";
    static readonly Lkey text3_4 = "She's done. Now her neighbour.";
    static readonly Lkey text3_5 = "And the last one. She's been watching you all along.";
    static readonly Lkey text3_6 = "Sweep over the cows to collect the milk.";

    static async Task StartCowshed()
    {
        var shed = Map.GetEntity(Entities.cowshed.itemId) as AnimalsEntityBehaviour ?? throw new AbortTutorialException("No Cowshed");
        var screen = await TutorialSteps.MoveToCharacterOpen<AnimalsScreen>(
            ted, [shed], text3_1, TutorialHelpers.BesideBuilding, arrowPivot: new(.75f, .25f, -90), "Tap Cowshed");
        await FeedCows(screen);
        // The profile changes only a moment after the player's last action.
        await TutorialSteps.WaitForAllServerRequests();
        // There can be more attempts than cows, because the player can close the offer for a cow.
        for (int attempt = 1; CountEating(screen) > 0; attempt++)
        {
            var laterText = CountEating(screen) == 1 ? text3_5 : text3_4;
            await SpeedupCow(screen, attempt == 1 ? text3_3 : laterText, $"Speedup cow {attempt}");
        }
        await CollectMilk(screen);
        await CompleteAndClose(TutorialId.FirstStartCowshed, screen);
    }

    /// <summary>Waits until the player has fed all cows, or has no more feed.</summary>
    static async Task FeedCows(AnimalsScreen screen)
    {
        static bool IsHungry(AnimalUIItemView cow) => cow is { IsBought: true, IsEmpty: true };
        bool IsFeedUsedUp() => !screen.DragActive && Inventory.InstanceReadonly.Count(Items.feed) == 0;
        var feed = screen.Tools.First();
        await TutorialSteps.Condition(() => !screen.Animals.Any(IsHungry) || IsFeedUsedUp())
            .AllowUIObject(feed, addArrow: false)
            .ShowText(text3_2, ted).HideTextOnAction().AddHand([feed, .. screen.Animals.Where(IsHungry)], Items.feed.icon.GetSprite())
            .Track("Feed cows");
        screen.EndDrag();
    }

    static int CountEating(AnimalsScreen screen) => screen.Animals.Count(cow => cow.IsEating);

    /// <summary>Leads the player to the speed-up button of a cow. Ends when a cow has finished eating, or when the player closes the offer.</summary>
    static async Task SpeedupCow(AnimalsScreen screen, Lkey text, string label)
    {
        int eating = CountEating(screen);
        bool IsOneDone() => CountEating(screen) < eating;
        await TutorialSteps.Condition(() => screen.SpeedupTooltip != null || IsOneDone())
            .AllowUIObject(screen.Animals.First(cow => cow.IsEating), pivot: Pivot.center + new Vector2(0, .2f)).ShowText(text, ted);
        if (screen.SpeedupTooltip is { } tooltip)
            await TutorialSteps.Condition(() => tooltip.IsDestroyed || IsOneDone()).AllowUIObject(tooltip.Button).ShowText(text, ted).Track(label);
    }

    /// <summary>Waits until the player has collected all milk, by clicking the cows or dragging over them.</summary>
    static async Task CollectMilk(AnimalsScreen screen) => await TutorialSteps
        .Condition(() => !screen.Animals.Any(cow => cow.IsFinished))
        .AllowUIObject(screen, addArrow: false)
        .FilterUIEvents((what, e) =>
            GUIUtils.GetUnderMouseElement<AnimalUIItemView>(e.Position) != null ? TutorialStep.Result.Allow : TutorialSteps.OnlyDrags(what, e))
        .ShowText(text3_6, ted).AddHand(screen.Animals.Where(cow => cow.IsFinished).Select(cow => cow.Object))
        .Track("Collect milk");
}
