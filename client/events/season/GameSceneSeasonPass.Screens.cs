using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Services;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Events;

// Opens the season's screens when the player wants to see them, or automatically: first the end of the last season, then the introduction of the next one.
// Later, SeasonPassScreen opens automatically if it has news or, once a day, if daily tasks are done.
public sealed partial class GameSceneSeasonPass
{
    /// <summary>Whether <see cref="SeasonPassScreen"/> should open because daily tasks are done. Set by <see cref="RemindOfDailyTasks"/>.</summary>
    bool _needToShowWindow;

    /// <summary>Whether <see cref="SeasonPassScreen"/> has been opened since the farm was loaded. A link to the season doesn't open it again then.</summary>
    public bool IsAlreadyShow { get; private set; }

    /// <summary>Whether one of the season's screens should open automatically.</summary>
    public bool NeedToShowWindow => !_changing.Locked && (FinishedData != null || CanShowStartScreen || HasChanges || _needToShowWindow);

    /// <summary>Whether the season can be introduced now, because the player hasn't seen its tutorial.</summary>
    public static bool CanShowStartScreen => Module is { IsActiveNotCompleted: true } && !SeasonPassIntroTutorial.Completed && !TutorialSystem.IsActiveOrLock();

    /// <summary>Shows the end of a season if the player hasn't seen it, and starts the next one. Otherwise shows the running season if it has news.</summary>
    /// <returns>A task that completes when the player has closed the screens.</returns>
    public async Task TryShowWindow()
    {
        if (FinishedData != null)
        {
            await ShowEndScreen();
            TryToStart().Forget();
        }
        else if (NeedToShowWindow)
            await ShowSeasonPassScreen(waitForClose: true);
    }

    /// <summary>Opens <see cref="SeasonPassScreen"/>. If the player doesn't know the season yet, introduces it instead, and waits for the tutorial.</summary>
    /// <param name="showArrowData">The award at which an arrow points on that screen, or null.</param>
    /// <param name="waitForClose">Whether to wait until that screen has closed. Otherwise, the task completes when it has opened.</param>
    public Task ShowSeasonPassScreen(SeasonPassScreen.RewardItemArrowData? showArrowData = null, bool waitForClose = false)
    {
        SeasonPassRewardPopup.Instance.Hide();
        return CanShowStartScreen ? Introduce() : ShowSeason(showArrowData, waitForClose);
    }

    /// <summary>Opens <see cref="SeasonPassScreen"/> with an arrow that points at an award. Called from other screens that mention the award.</summary>
    public async Task ShowAward(SeasonPassProgress.SearchAwardData award)
    {
        await ShowSeasonPassScreen(new(award.index, award.isGolden));
        AnalyticsEvent.SeasonPassRedirect(award.stack.itemId).ClientTrack();
    }

    /// <summary>Shows an award that the player doesn't have yet. If the season has ended, gives the player all remaining awards instead.</summary>
    public Task ShowMissingAward(SeasonPassProgress.SearchAwardData award) => Module.CanReceiveFinalAwards ? FinishWithNotify() : ShowAward(award);

    static async Task Introduce()
    {
        await ScreenController.Screen<SeasonPassStartEventScreen>().Show(Module.progress!.data).WaitForClose();
        await SeasonPassIntroTutorial.TryStart();
    }

    async Task ShowSeason(SeasonPassScreen.RewardItemArrowData? showArrowData, bool waitForClose)
    {
        if (Module.progress is not { } season)
            return;
        _needToShowWindow = false;
        var screen = await ScreenController.Screen<SeasonPassScreen>().Show(TakeLastSeen(season) with { arrowData = showArrowData });
        IsAlreadyShow = true;
        if (waitForClose)
            await screen;
    }

    /// <summary>Lets <see cref="SeasonPassScreen"/> open if daily tasks are done, but only once a day. Called when the farm is loaded.</summary>
    void RemindOfDailyTasks()
    {
        int today = GameTime.CurrentDay(GameTime.timezone);
        bool isNewDay = today != Storage.Player().lastDay;
        Storage.Player().lastDay = today;
        _needToShowWindow = isNewDay && SeasonPassIntroTutorial.Completed && Module is { CanBeCompleted: false, progress.CanCompleteDailyQuests: true };
    }

    sealed class Storage : LocalStorage.LocalStorageData<GameSceneSeasonPass, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public int lastDay;
    }
}
