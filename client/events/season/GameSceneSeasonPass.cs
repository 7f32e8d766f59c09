using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Events;

/// <summary>Starts and ends the seasons, and opens their screens when there is something to show.</summary>
public sealed partial class GameSceneSeasonPass : WorldComponent<GameSceneSeasonPass>, ILateUpdate
{
    readonly SeasonPassBaseController[] _controllers =
    [
        new SeasonPassDailyQuestController(),
        new SeasonPassLongTermQuestController(),
        new SeasonPassBuyPointController()
    ];
    readonly Dictionary<SeasonPassData, IAwaitable> _awaitableByData = new(GameItemComparer.Default);
    Timer? _endTime;

    /// <summary>Locked while a season is being started or ended.</summary>
    readonly NestedLock _changing = new();

    bool _needToShowWindow;

    /// <summary>Locked while the screens about a season's end open one by one. A click on the season's button in between doesn't open them again.</summary>
    readonly NestedLock _showingEnd = new();

    /// <summary>Raised when a season has started.</summary>
    public readonly record struct Started : EventManager.IEvent;

    /// <summary>Raised when a season has ended and the player has received the remaining awards.</summary>
    /// <param name="storagePerkReceived">Whether a perk of the season had enlarged the barn.</param>
    public readonly record struct Finished(bool storagePerkReceived) : EventManager.IEvent;

    /// <summary>A season that has ended, and the rewards that the player got at its end.</summary>
    public sealed record FinishedSeasonPassData(IReadOnlyList<ItemStack> receivedRewards, SeasonPassData data);

    /// <summary>The season whose end the player hasn't seen yet, or null.</summary>
    public FinishedSeasonPassData? FinishedData { get; private set; }

    /// <summary>Whether the season's screen has been opened since the farm was loaded.</summary>
    public bool IsAlreadyShow { get; private set; }

    /// <summary>Whether a screen of the season should open automatically.</summary>
    public bool NeedToShowWindow =>
        !_changing.Locked && (FinishedData != null || _needToShowWindow || _screenData != null && Module.IsActiveNotCompleted || CanShowStartScreen);

    /// <summary>Whether the season can be introduced now, because the player hasn't seen its tutorial.</summary>
    public static bool CanShowStartScreen => Module is { IsActiveNotCompleted: true } && !SeasonPassIntroTutorial.Completed && !TutorialSystem.IsActiveOrLock();

    /// <summary>Whether the ended season can still give its final awards. False after a restart, because a new instance of this class gives them.</summary>
    bool IsUnfinished => !IsDestroyed && Module.CanReceiveFinalAwards;

    static SeasonPass Module => SeasonPass.InstanceReadonly;

    public override void WorldLoaded()
    {
        base.WorldLoaded();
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
    /// <param name="showArrowData">The award that an arrow should point at, or null.</param>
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
        var data = (_screenData ?? new(season.HasGoldenPass, season.lastCompletedStage)) with { arrowData = showArrowData };
        (_needToShowWindow, _screenData) = (false, null);
        var opening = ScreenController.Screen<SeasonPassScreen>().Show(data);
        await opening;
        IsAlreadyShow = true;
        if (waitForClose)
            await opening.WaitForClose();
    }

    /// <summary>Opens the season's screen with an arrow that points at an award. Called from other screens that mention the award.</summary>
    public async Task ShowAward(SeasonPassProgress.SearchAwardData award)
    {
        await ShowSeasonPassScreen(new(award.index, award.isGolden));
        AnalyticsEvent.SeasonPassRedirect(award.stack.itemId).ClientTrack();
    }

    /// <summary>Gives the player the remaining awards of a season that has ended, and shows them.</summary>
    public async Task FinishWithNotify()
    {
        if (_changing.Locked || _showingEnd.Locked || !Module.CanReceiveFinalAwards)
            return;
        await End(new SeasonPass.GetFinalAwards());
        await ShowEndScreen();
        await TryToStart();
    }

    async Task Init()
    {
        int today = GameTime.CurrentDay(GameTime.timezone), lastDay = Storage.Player().lastDay;
        Storage.Player().lastDay = today;
        if (Module.CanReceiveFinalAwards)
            await End(new SeasonPass.GetFinalAwards());
        else if (Module.CanBeCompleted)
            await End(new SeasonPass.CompleteProgress { getAwards = true });
        else if (Module.progress is { } season)
        {
            _needToShowWindow = today != lastDay && SeasonPassIntroTutorial.Completed && season.CanCompleteDailyQuests;
            OnStarted();
        }
        // The next season starts after the player has seen the end of this one.
        if (FinishedData == null)
            await TryToStart();
        else
            AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Starts the first season whose requirements are met, or waits until one can start.</summary>
    async Task TryToStart()
    {
        if (Module.IsActive || _changing.Locked || IsDestroyed)
            return;
        foreach (var season in GameData.All<SeasonPassData>().Where(season => season.enabled))
        {
            var run = season.NearestSchedule.id;
            if (run == ScheduleId.None)
                continue;
            if (season.GetRequirement(run) is null)
            {
                using (_changing.Lock())
                    await new SeasonPass.Start { item = season, timezone = GameTime.timezone };
                EventManager.Instance.Dispatch(new Started());
                OnStarted();
                return;
            }
            StopWaiting(season);
            var waiting = _awaitableByData[season] = Await.GetAwaiter(season, run);
            waiting.OnCompleted(OnPrerequisitesCompleted);
        }
    }

    void OnPrerequisitesCompleted() => TryToStart().Forget();

    void OnStarted()
    {
        Timer.SetTimeout(ref _endTime, () => OnTimeEnds().Forget(), Module.EndTime.IsNull ? null : Module.EndTime);
        foreach (var controller in _controllers)
            controller.Start();
        StartWatching();
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Ends the season. The player gets the remaining awards later: after a click on the season's button, or when the farm is next loaded.</summary>
    async Task OnTimeEnds()
    {
        if (!_changing.Locked && Module is { IsActiveNotCompleted: true, CanBeCompleted: true })
            await End(new SeasonPass.CompleteProgress());
    }

    /// <summary>Sends a request that ends the season, and stores its rewards to be shown later. Waits for a running purchase first.</summary>
    async Task End(Module<SeasonPass>.Request<Inventory.RewardsResponse> request)
    {
        foreach (var controller in _controllers)
            controller.Finish();
        ProgressWidgets.Instance?.ClearWidgetsOfType<SeasonPassQuestWidgetData>();
        using var busy = _changing.Lock();
        await IAPManager.Instance.WaitForPurchase();
        // The game may have restarted while the store was busy.
        if (IsDestroyed || Module.progress is not { } season)
            return;
        // The end of the season removes its tasks. Finished ones must give their points first, because these may complete further stages.
        if (season.CanCompleteAnyQuest)
            await new SeasonPass.FinishReadyQuests();
        // A season can end with two requests: the first one without awards, a later one that gives them. Only the later one shows the end to the player.
        bool isFinal = request is not SeasonPass.CompleteProgress { getAwards: false }, isNews = isFinal && !season.awardsRecieved;
        bool storagePerkReceived = season.IsPerkReceived(PerkType.StorageLimit);
        var rewards = (await request).rewards ?? [];
        if (isNews || rewards.Count > 0)
            FinishedData = new(rewards, season.data);
        if (isFinal)
            EventManager.Instance.Dispatch(new Finished(storagePerkReceived));
    }

    async Task ShowEndScreen()
    {
        if (_showingEnd.Locked || FinishedData is not { } finished)
            return;
        using var busy = _showingEnd.Lock();
        await ShowEndScreen(finished);
    }

    async Task ShowEndScreen(FinishedSeasonPassData finished)
    {
        using var quiet = AutoScreenSystem.Lock();
        using var undisturbed = TutorialSystem.Lock();
        var ending = ScreenController.Screen<SeasonPassEndScreen>().Show(finished.receivedRewards);
        await ending;
        FinishedData = null;
        await ending.WaitForClose();
        // The server keeps the season only if the player can still get awards by buying the golden pass. Otherwise, nothing is left to do.
        if (!IsUnfinished)
            return;
        IReadOnlyList<ItemStack> golden = [];
        if (!Module.progress!.HasGoldenPass)
        {
            await DropSystem.WaitComplete();
            if (!IsUnfinished)
                return;
            var lastChance = await ScreenController.Screen<SeasonPassGoldLastChanceScreen>().Show();
            await lastChance;
            golden = lastChance.TakenAwards;
        }
        await IAPManager.Instance.WaitForPurchase();
        if (!IsUnfinished)
            return;
        await new SeasonPass.Finish();
        if (WorldController.Instance is { } world)
            DropSystem.Drop(golden, world.CameraController.WorldFocus);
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
        /// <summary>The day on which the farm was last loaded.</summary>
        public int lastDay;
    }
}
