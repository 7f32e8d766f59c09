using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Services;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Events;

/// <summary>Starts and ends the seasons, and opens their screens when there is something to show.</summary>
/// <remarks>
/// GameSceneSeasonPass.End.cs ends a season and gives the remaining awards. <see cref="FinishedData"/> is set there until the player has seen the end.
/// GameSceneSeasonPass.News.cs notices new stages. <see cref="HasChanges"/> is true until the season's screen opens and animates them.
/// GameSceneSeasonPass.Counters.cs counts what the player can collect.
/// </remarks>
public sealed partial class GameSceneSeasonPass : WorldComponent<GameSceneSeasonPass>, ILateUpdate
{
    readonly SeasonPassBaseController[] _controllers =
    [
        new SeasonPassDailyQuestController(),
        new SeasonPassLongTermQuestController(),
        new SeasonPassBuyPointController()
    ];

    /// <summary>Seasons that can't start yet, and what they wait for.</summary>
    readonly Dictionary<SeasonPassData, IAwaitable> _awaitableByData = new(GameItemComparer.Default);

    /// <summary>Locked while the server starts or ends a season, so that nothing else does so or opens the season's screens.</summary>
    readonly NestedLock _changing = new();

    Timer? _endTime;

    /// <summary>Whether the season's screen should open because it is the first start of the day and daily tasks are done.</summary>
    bool _needToShowWindow;

    public readonly record struct Started : EventManager.IEvent;

    /// <summary>Whether the season's screen has been opened since the farm was loaded. A link to the season doesn't open it again then.</summary>
    public bool IsAlreadyShow { get; private set; }

    /// <summary>Whether a screen of the season should open automatically.</summary>
    public bool NeedToShowWindow => !_changing.Locked && (FinishedData != null || _needToShowWindow || HasChanges || CanShowStartScreen);

    /// <summary>Whether the season can be introduced now, because the player hasn't seen its tutorial.</summary>
    public static bool CanShowStartScreen => Module is { IsActiveNotCompleted: true } && !SeasonPassIntroTutorial.Completed && !TutorialSystem.IsActiveOrLock();

    static SeasonPass Module => SeasonPass.InstanceReadonly;

    public override void WorldLoaded()
    {
        Own(CleanUp);
        Init().Forget();
    }

    /// <summary>Shows the end of a season if the player hasn't seen it. Otherwise opens the season's main screen if it has something to show.</summary>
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

    /// <summary>Opens the season's main screen, or its introduction if the player doesn't know it yet.</summary>
    /// <param name="waitForClose">Whether the task completes only when the screen has closed.</param>
    public async Task ShowSeasonPassScreen(SeasonPassScreen.RewardItemArrowData? showArrowData = null, bool waitForClose = false)
    {
        SeasonPassRewardPopup.Instance.Hide();
        if (CanShowStartScreen)
        {
            await ScreenController.Screen<SeasonPassStartEventScreen>().Show(Module.progress!.data).WaitForClose();
            await SeasonPassIntroTutorial.TryStart();
            return;
        }
        if (Module.progress is not { } season)
            return;
        var before = _screenData ?? new(season.HasGoldenPass, season.lastCompletedStage);
        _screenData = null;
        _needToShowWindow = false;
        var screen = await ScreenController.Screen<SeasonPassScreen>().Show(before with { arrowData = showArrowData });
        IsAlreadyShow = true;
        if (waitForClose)
            await screen;
    }

    /// <summary>Opens the season's screen with an arrow that points at an award. Called from other screens that mention the award.</summary>
    public async Task ShowAward(SeasonPassProgress.SearchAwardData award)
    {
        await ShowSeasonPassScreen(new(award.index, award.isGolden));
        AnalyticsEvent.SeasonPassRedirect(award.stack.itemId).ClientTrack();
    }

    /// <summary>Continues after the farm was loaded: ends a season whose time is over, goes on with a running one, or starts the next one.</summary>
    async Task Init()
    {
        int today = GameTime.CurrentDay(GameTime.timezone);
        bool isNewDay = today != Storage.Player().lastDay;
        Storage.Player().lastDay = today;
        if (Module.CanReceiveFinalAwards || Module.CanBeCompleted)
            await End(givesAwards: true);
        else if (Module.progress is { } season)
        {
            _needToShowWindow = isNewDay && SeasonPassIntroTutorial.Completed && season.CanCompleteDailyQuests;
            OnStarted();
        }
        // If a season has ended, TryShowWindow first shows its end, and then starts the next one.
        if (FinishedData != null)
            AutoScreenSystem.TryShowScreens().Forget();
        else
            await TryToStart();
    }

    /// <summary>Starts the first season whose requirements are met, or waits until one can start.</summary>
    async Task TryToStart()
    {
        if (Module.IsActive || _changing.Locked || IsDestroyed)
            return;
        foreach (var season in GameData.All<SeasonPassData>().Where(season => season.enabled))
        {
            var run = season.NearestSchedule.id;
            // The season isn't planned again.
            if (run == ScheduleId.None)
                continue;
            bool canStart = season.GetRequirement(run) is null;
            if (canStart)
            {
                await Start(season);
                return;
            }
            StopWaiting(season);
            var waiting = _awaitableByData[season] = Await.GetAwaiter(season, run);
            waiting.OnCompleted(OnPrerequisitesCompleted);
        }
    }

    async Task Start(SeasonPassData season)
    {
        using (_changing.Lock())
            await new SeasonPass.Start { item = season, timezone = GameTime.timezone };
        EventManager.Instance.Dispatch(new Started());
        OnStarted();
    }

    void OnPrerequisitesCompleted() => TryToStart().Forget();

    /// <summary>Starts to watch a season that is running: its end, its tasks, and what the player can collect. Also called when the farm is loaded.</summary>
    void OnStarted()
    {
        Timer.SetTimeout(ref _endTime, () => OnTimeEnds().Forget(), Module.EndTime.IsNull ? null : Module.EndTime);
        foreach (var controller in _controllers)
            controller.Start();
        StartWatching();
        AutoScreenSystem.TryShowScreens().Forget();
    }

    void CleanUp()
    {
        _endTime?.Stop();
        StopWatching();
        foreach (var controller in _controllers)
            controller.Finish();
        foreach (var season in _awaitableByData.Keys.ToArray())
            StopWaiting(season);
    }

    void StopWaiting(SeasonPassData season)
    {
        if (_awaitableByData.Remove(season, out var waiting))
            waiting.Cancel(OnPrerequisitesCompleted);
    }

    sealed class Storage : LocalStorage.LocalStorageData<GameSceneSeasonPass, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public int lastDay;
    }
}
