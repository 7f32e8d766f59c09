using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Explains the season: its tasks, its awards and the golden pass.</summary>
public static class SeasonPassIntroTutorial
{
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
        var button = await TutorialHelpers.GetUIObjectInScreen<MainScreen>("Panel/Events/SeasonPassButton/Panel");
        await TutorialSteps.ForceClickUI(button, pivot: Pivot.middleLeft).ShowText(Text(text_1), season.data.character).Track("Click hud");

        var screen = await TutorialHelpers.WaitForScreen<SeasonPassScreen>(active: true);
        await Tell(text_2, Pivot.bottomLeft, "Show tasks");
        await Tell(text_3, Pivot.bottomRight, "Show daily tasks", screen.TasksTab.DailyRow);
        await Tell(text_4, Pivot.bottomLeft, "Show daily timer", screen.TasksTab.DailyTimer);
        await Tell(text_5, Pivot.topLeft, "Show long tasks", screen.TasksTab.LongRow);
        if (screen.TasksTab.LongTimer.Object.IsLive)
            await Tell(text_6, Pivot.topLeft, "Show long timer", screen.TasksTab.LongTimer);
        await Tell(text_7, Pivot.bottomLeft, "Show progress", screen.ProgressBar);
        await TutorialSteps.ForceClickUI(screen.Tabs[(int)SeasonPassScreen.TabType.Awards], pivot: Pivot.middleRight)
            .ShowText(Text(text_8), season.data.character, Pivot.bottomRight)
            .Track("Click rewards tab");
        await screen.RewardsTab.ScrollThroughStages();
        var first = screen.RewardsTab.GetFirstAwardView();
        if (first.CanTakeAward)
        {
            await TutorialSteps.ForceClickUI(first.TakeButton, pivot: Pivot.middleRight)
                .ShowText(Text(text_9), season.data.character, Pivot.topRight)
                .Track("Claim reward");
            await TutorialSteps.AllowScreen(await TutorialHelpers.WaitForScreen<SeasonPassAwardScreen>(active: true));
            await TutorialHelpers.WaitForScreen<SeasonPassScreen>(active: true);
        }
        if (season.HasGoldenPass || season.data.simpleOffer == null)
            return;
        // Any click ends the step. Only a click on the card then opens the offer.
        bool isOnCard = false;
        await TutorialSteps.AnyTap().AddArrow(screen.PassPanel, Pivot.middleRight).Track("Show golden ticket")
            .FilterUIEvents((what, e) =>
            {
                if (what == TutorialStep.Event.UIPointerClick)
                    isOnCard = screen.PassPanel.Rect.ContainsScreen(e.PressPosition);
                return TutorialStep.Result.Deny;
            })
            .ShowText(Text(text_10), season.data.character, Pivot.bottomRight);
        if (isOnCard)
            screen.TryBuyGoldenTicket().Forget();

        Lkey Text(Lkey usual) => season.data.GetTutorialKeyOverride(usual);

        async Task Tell(Lkey text, Pivot pivot, string label, SceneObject? target = null)
        {
            var step = TutorialSteps.AnyTap().ShowText(Text(text), season.data.character, pivot);
            if (target != null)
                _ = step.AddArrow(target, Pivot.middleRight);
            await step.Track(label);
        }
    }
}
