using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Services;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Events;

// Opens the season's main screen. Players who don't know the season yet see an introduction instead.
public sealed partial class GameSceneSeasonPass
{
    /// <summary>Whether the main screen has been opened since the farm was loaded. A link to the season doesn't open it again then.</summary>
    public bool IsAlreadyShow { get; private set; }

    /// <summary>Whether the season can be introduced now, because the player hasn't seen its tutorial.</summary>
    public static bool CanShowStartScreen => Module is { IsActiveNotCompleted: true } && !SeasonPassIntroTutorial.Completed && !TutorialSystem.IsActiveOrLock();

    /// <summary>Opens the main screen or, if <see cref="CanShowStartScreen"/> is true, the introduction.</summary>
    /// <param name="showArrowData">The award at which an arrow points on the main screen, or null.</param>
    /// <param name="waitForClose">Whether to wait until the main screen has closed. Otherwise, the task completes when it has opened.</param>
    public async Task ShowSeasonPassScreen(SeasonPassScreen.RewardItemArrowData? showArrowData = null, bool waitForClose = false)
    {
        SeasonPassRewardPopup.Instance.Hide();
        if (CanShowStartScreen)
        {
            await ScreenController.Screen<SeasonPassStartEventScreen>().Show(Module.progress!.data).WaitForClose();
            // The tutorial then leads the player to the main screen.
            await SeasonPassIntroTutorial.TryStart();
            return;
        }
        if (Module.progress is not { } season)
            return;
        _needToShowWindow = false;
        // Without news, the screen begins with the current state.
        var firstState = Utils.Take(ref _screenData) ?? new(season);
        var screen = await ScreenController.Screen<SeasonPassScreen>().Show(firstState with { arrowData = showArrowData });
        IsAlreadyShow = true;
        if (waitForClose)
            await screen;
    }

    /// <summary>Opens the main screen with an arrow that points at an award. Called from other screens that mention the award.</summary>
    public async Task ShowAward(SeasonPassProgress.SearchAwardData award)
    {
        await ShowSeasonPassScreen(new(award.index, award.isGolden));
        AnalyticsEvent.SeasonPassRedirect(award.stack.itemId).ClientTrack();
    }

    /// <summary>Shows an award that the player doesn't have yet. If the season has ended, gives the player all remaining awards instead.</summary>
    public Task ShowMissingAward(SeasonPassProgress.SearchAwardData award) => Module.CanReceiveFinalAwards ? FinishWithNotify() : ShowAward(award);
}
