using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Explains the season: its tasks, its awards and the golden pass.</summary>
public static class SeasonPassIntroTutorial
{
    // Translations and seasons that replace these texts refer to them by the names of the fields.
    static readonly Lkey text_1 = "Mayor, the little lanterns are waiting! Come with me.";
    static readonly Lkey text_2 = "Your daily work lights them. Here it is, as small tasks.";
    static readonly Lkey text_3 = "These are for today.";
    static readonly Lkey text_4 = "There'll be new ones at midnight. Nobody has to do them all.";
    static readonly Lkey text_5 = "And for these you have all season.";
    static readonly Lkey text_6 = "More of them come every week.";
    static readonly Lkey text_7 = "Each task brings leaves. Collect enough to light the next lantern.";
    static readonly Lkey text_8 = "And look what's hanging there!";
    static readonly Lkey text_9 = "The first lantern is lit already. Take what it gives.";
    static readonly Lkey text_10 = "With a ticket the golden side gives something, too. Only if you like.";

    public static bool Completed => Tutorial.InstanceReadonly.IsFinished(TutorialId.SeasonPassIntroTutorial);

    public static async Task TryStart()
    {
        if (!SeasonPass.InstanceReadonly.IsActive)
            return;
        using var following = new Finally(SeasonPass.Follow(EndWithSeason));
        await TutorialSystem.Start(TutorialId.SeasonPassIntroTutorial, Steps);
    }

    /// <summary>Ends the tutorial if the season has ended, since the screen with its result is about to open.</summary>
    static void EndWithSeason()
    {
        if (!SeasonPass.InstanceReadonly.IsActiveNotCompleted)
            TutorialSystem.Cancel(TutorialId.SeasonPassIntroTutorial).Forget();
    }

    static async Task Steps()
    {
        await ScreenController.Instance.CloseAllScreens();
        var season = SeasonPass.InstanceReadonly.progress!;
        var main = await TutorialHelpers.WaitForScreen<MainScreen>();
        await TutorialSteps.ForceClickUI(main.Part<SeasonPassButton>().Target, pivot: Pivot.middleLeft).Say(season.data, text_1).Track("Click hud");
        var screen = await TutorialHelpers.WaitForScreen<SeasonPassScreen>(active: true);
        await ShowTasks(season.data, screen);
        await ShowAwards(season.data, screen);
        bool canBuyPass = !season.HasGoldenPass && season.data.simpleOffer != null;
        if (canBuyPass)
            await OfferPass(season.data, screen);
    }

    static async Task ShowTasks(SeasonPassData season, SeasonPassScreen screen)
    {
        var tab = screen.TasksTab;
        await TutorialSteps.AnyTap().Say(season, text_2, Pivot.bottomLeft).Track("Show tasks");
        await PointAt(tab.DailyRow).Say(season, text_3, Pivot.bottomRight).Track("Show daily tasks");
        await PointAt(tab.DailyTimer).Say(season, text_4, Pivot.bottomLeft).Track("Show daily timer");
        await PointAt(tab.LongRow).Say(season, text_5, Pivot.topLeft).Track("Show long tasks");
        // The timer is hidden if no more tasks come before the end of the season.
        if (tab.LongTimer.Object.IsLive)
            await PointAt(tab.LongTimer).Say(season, text_6, Pivot.topLeft).Track("Show long timer");
        await PointAt(screen.ProgressBar).Say(season, text_7, Pivot.bottomLeft).Track("Show progress");
    }

    static async Task ShowAwards(SeasonPassData season, SeasonPassScreen screen)
    {
        await TutorialSteps.ForceClickUI(screen.Tabs[(int)SeasonPassScreen.TabType.Awards], pivot: Pivot.middleRight)
            .Say(season, text_8, Pivot.bottomRight)
            .Track("Click rewards tab");
        await screen.RewardsTab.ScrollThroughStages();
        var first = screen.RewardsTab.GetFirstAwardView();
        if (!first.CanTakeAward)
            return;
        await TutorialSteps.ForceClickUI(first.TakeButton, pivot: Pivot.middleRight).Say(season, text_9, Pivot.topRight).Track("Claim reward");
        await TutorialSteps.AllowScreen(await TutorialHelpers.WaitForScreen<SeasonPassAwardScreen>(active: true));
        await TutorialHelpers.WaitForScreen<SeasonPassScreen>(active: true);
    }

    /// <summary>Points at the card of the golden pass, until the player clicks anywhere. If the click was on the card, opens the offer for the pass.</summary>
    static async Task OfferPass(SeasonPassData season, SeasonPassScreen screen)
    {
        bool isOnCard = false;
        await PointAt(screen.Ticket).Say(season, text_10, Pivot.bottomRight).Track("Show golden ticket")
            .OnClick(e => isOnCard = screen.Ticket.Rect.ContainsScreen(e.PressPosition));
        if (isOnCard)
            screen.TryBuyGoldenTicket().Forget();
    }

    static ITutorialStep PointAt(SceneObject target) => TutorialSteps.AnyTap().AddArrow(target, Pivot.middleRight);

    /// <summary>Lets the season's character say a text, or the season's replacement for it.</summary>
    static ITutorialStep Say(this ITutorialStep step, SeasonPassData season, Lkey text, Pivot? pivot = null) =>
        step.ShowText(season.GetTutorialKeyOverride(text), season.character, pivot);
}
