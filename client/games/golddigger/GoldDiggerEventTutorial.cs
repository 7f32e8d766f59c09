using Corvane.Games;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>The tutorials of the digging event. Each of them starts when the player first needs it.</summary>
/// <remarks>In names, scoops are shovels, and pearls are the keys with which the player pays for main rewards.</remarks>
public static class GoldDiggerEventTutorial
{
    /// <summary>The width of wide speech bubbles, as a multiple of the usual width.</summary>
    const float widthPart = 1.2f;

    // The numbers follow the order of the steps. The text start_00 belongs to StepsIntro, and the others named start to StepsGame.
    static readonly Lkey start_00 = new("Tutorial.EventDigger.6.Event.Intro", "Something lies under the meadow. Click here. I've got the camera.");
    static readonly Lkey start_01 = new("Tutorial.EventDigger.7", "Click the grass to dig. Anywhere: my readers aren't fussy.");
    static readonly Lkey start_02 = new("Tutorial.EventDigger.8", "Every place hides something. Here's the list of finds.");
    static readonly Lkey start_03 = new("Tutorial.EventDigger.9", "Three keys lift out what lies below. The headline needs only one.");
    static readonly Lkey start_04 = new("Tutorial.EventDigger.10", "Dig once more. 'Mayor Digs Twice' fits the column better.");
    static readonly Lkey start_05 = new("Tutorial.EventDigger.11", "Shovels wear out. My stall has new ones: click here.");
    static readonly Lkey start_06 = new("Tutorial.EventDigger.12", "Good food buys shovels. Coins buy anything here.");
    static readonly Lkey start_07 = new("Tutorial.EventDigger.13", "Click here to read how it all works. I wrote it, Victoria checked it.");

    static readonly Lkey scoop_01 = new("Tutorial.EventDigger.Shovel.1", "No shovels left. Click here for more.");
    static readonly Lkey scoop_02 = new("Tutorial.EventDigger.Shovel.2", "Every three hours, three free shovels wait here.");

    static readonly Lkey pearl_01 = new("Tutorial.EventDigger.Pearl.1", "Three keys, and it's yours. Hold still for the photograph.");
    static readonly Lkey pearl_02 = new("Tutorial.EventDigger.Pearl.2", "Start a new meadow, or dig on here: a key is still below.");

    public static bool FinishedScoopTutorial => Tutorial.InstanceReadonly.IsFinished(TutorialId.GoldDiggerScoop);

    public static Task TryStartIntro() => MiniGameTutorial.TryStartIntro<GoldDiggerEventData, GoldDiggerEventBehavior>(StepsIntro, TutorialGroup.GoldDigger);

    static Task StepsIntro(GoldDiggerEventData eventData) => MiniGameTutorial.ClickEventButton(eventData, start_00, eventData.tutorialCharacter);

    /// <summary>Starts the tutorial about the main screen. Called when the screen becomes the top one.</summary>
    public static Task StartGameTutorial(GoldDiggerEventData eventData, GoldDiggerMainScreen eventScreen) =>
        TutorialSystem.Start(TutorialId.GoldDiggerEventStart, () => StepsGame(eventData.tutorialCharacter, eventScreen));

    static async Task StepsGame(CharacterData? speaker, GoldDiggerMainScreen screen)
    {
        await Dig(screen.Field, speaker, start_01);
        screen.ShowRewards(showMainRewards: false); // opens the tab with all rewards except the main one
        await Explain(screen.RewardsRoot, speaker, start_02);
        screen.ShowRewards(showMainRewards: true); // returns to the usual tab, with the main reward and its keys
        await Explain(screen.RewardsRoot, speaker, start_03);
        await Dig(screen.Field, speaker, start_04);
        await TutorialSteps.ForceClickUI(screen.ShopButton, pivot: Pivot.middleLeft).ShowText(start_05, speaker, Pivot.topRight, wpart: widthPart);
        var shop = await TutorialHelpers.WaitForScreen<GoldDiggerShopScreen>(active: true);
        var step = TutorialSteps.AnyTap();
        foreach (var offer in shop.Shop.Items)
            step = step.Highlight(offer);
        // The speech bubble is narrow, because there is little room beside the shelves.
        await step.ShowText(start_06, speaker, Pivot.bottomLeft, wpart: .7f);
        shop.Close();
        await TutorialHelpers.WaitForScreen<GoldDiggerMainScreen>(active: true);
        await TutorialSteps.ForceClickUI(screen.TipsButton, pivot: Pivot.middleBottom).ShowText(start_07, speaker, Pivot.bottomRight, wpart: widthPart);
    }

    /// <summary>Tells the player to dig anywhere, and completes when the digging has ended.</summary>
    static async Task Dig(GoldDiggerFieldView field, CharacterData? speaker, Lkey text)
    {
        var step = TutorialSteps.FilterUIClick(target => target.Get<GoldDiggerFieldTileView>() is { IsClosed: true })
            .ShowText(text, speaker, Pivot.bottomRight, wpart: widthPart);
        foreach (var tile in field.ClosedTiles)
            step = step.AllowUIObject(tile, addArrow: false);
        await step.AddArrow(field.FindClosedTile()?.Object, Pivot.middleTop, animate: false);
        await TutorialSteps.Condition(() => !field.DiggingInProgress);
    }

    static async Task Explain(UIComponent part, CharacterData? speaker, Lkey text) =>
        await TutorialSteps.AnyTap().Highlight(part).AddPulsation(part).ShowText(text, speaker, Pivot.bottomRight, wpart: widthPart);

    /// <summary>Starts the tutorial about getting shovels. Called when the player has none left.</summary>
    public static Task StartScoopTutorial(GoldDiggerEventData eventData, GoldDiggerMainScreen eventScreen) =>
        TutorialSystem.Start(TutorialId.GoldDiggerScoop, () => StepsScoop(eventData.tutorialCharacter, eventScreen));

    static async Task StepsScoop(CharacterData? speaker, GoldDiggerMainScreen screen)
    {
        var shovelCounter = screen.Object.GetBelow<EventCurrencyRenderer>() ?? throw new AbortTutorialException("Event currency renderer not found");
        await TutorialSteps.ForceClickUI(shovelCounter.BuyButton, pivot: Pivot.middleBottom).ShowText(scoop_01, speaker, Pivot.bottomRight);
    }

    /// <summary>Starts the tutorial about free shovels. Called when the shovels screen opens, which always has a card for them.</summary>
    public static Task StartScoopTakeTutorial(GoldDiggerEventData eventData) =>
        TutorialSystem.Start(TutorialId.GoldDiggerScoopTake, () => StepsScoopTake(eventData.tutorialCharacter));

    static async Task StepsScoopTake(CharacterData? speaker)
    {
        var screen = await TutorialHelpers.WaitForScreen<GoldDiggerShovelsScreen>(active: true);
        await TutorialSteps.ForceClickUI(screen.GetFreeItem().CurrentState!.BuyButton, pivot: Pivot.middleTop).ShowText(scoop_02, speaker, Pivot.topLeft);
    }

    /// <summary>Starts the tutorial about main rewards. Called when a dig has brought one automatically, and the player has closed its screen.</summary>
    public static Task StartMainRewardTutorial(GoldDiggerEventData eventData, GoldDiggerMainScreen eventScreen) =>
        TutorialSystem.Start(TutorialId.GoldDiggerMainReward, () => StepsAutoCollectMainReward(eventData.tutorialCharacter, eventScreen));

    static async Task StepsAutoCollectMainReward(CharacterData? speaker, GoldDiggerMainScreen screen)
    {
        await TutorialSteps.AnyTap().ShowText(pearl_01, speaker, Pivot.bottomRight, wpart: widthPart);
        ScreenController.Instance.GetTopScreen<AwardsScreen>()?.Close(); // usually null, because the main reward's screen is already closed
        await TutorialHelpers.WaitForScreen<GoldDiggerMainScreen>(active: true);
        // The click that ends this step also works as usual, so the player can use the button that the arrow points at.
        var step = TutorialSteps.AnyTap(allow: true).ShowText(pearl_02, speaker, Pivot.topLeft);
        if (screen.NextFieldButton.Object.IsLive)
            step = step.AllowUIObject(screen.NextFieldButton, pivot: Pivot.middleTop);
        await step;
    }
}
