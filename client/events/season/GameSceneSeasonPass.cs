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

/// <summary>Begins each season when its time has come, ends it, and opens its screens when they have something to tell.</summary>
public sealed partial class GameSceneSeasonPass : WorldComponent<GameSceneSeasonPass>, ILateUpdate
{
    readonly SeasonPassBaseController[] _controllers = [new SeasonPassDailyQuestController(), new SeasonPassLongTermQuestController(), new SeasonPassBuyPointController()];
    readonly Dictionary<SeasonPassData, IAwaitable> _awaitableByData = new(GameItemComparer.Default);
    Timer? _endTime;

    /// <summary>A season is being begun or ended.</summary>
    readonly NestedLock _changing = new();

    bool _needToShowWindow;

    /// <summary>The player is being shown how a season has ended. Rewards may still fly, and everything can be clicked meanwhile.</summary>
    readonly NestedLock _showingEnd = new();

    /// <summary>A season has begun.</summary>
    public readonly record struct Started : EventManager.IEvent;

    /// <summary>A season has ended.</summary>
    /// <param name="storagePerkReceived">It had made the barn larger.</param>
    public readonly record struct Finished(bool storagePerkReceived) : EventManager.IEvent;

    /// <summary>What a season gave at its end.</summary>
    public sealed record FinishedSeasonPassData(IReadOnlyList<ItemStack> receivedRewards, SeasonPassData data);

    /// <summary>Of a season whose end the player hasn't seen yet.</summary>
    public FinishedSeasonPassData? FinishedData { get; private set; }

    /// <summary>The player has seen the season since the game began.</summary>
    public bool IsAlreadyShow { get; private set; }

    /// <summary>Something shall open by itself.</summary>
    public bool NeedToShowWindow => !_changing.Locked && (FinishedData != null || _needToShowWindow || _screenData != null && Module.IsActiveNotCompleted || CanShowStartScreen);

    /// <summary>The player doesn't know the season yet.</summary>
    public static bool CanShowStartScreen => Module is { IsActiveNotCompleted: true } && !SeasonPassIntroTutorial.Completed && !TutorialSystem.IsActiveOrLock();

    /// <summary>A season that is over still waits for its end. When the game begins anew meanwhile, it is ended there.</summary>
    bool IsUnfinished => !IsDestroyed && Module.CanReceiveFinalAwards;

    static SeasonPass Module => SeasonPass.InstanceReadonly;

    public override void WorldLoaded()
    {
        base.WorldLoaded();
        Own(CleanUp);
        Init().Forget();
    }

    /// <summary>Shows what is due.</summary>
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

    /// <param name="showArrowData">An award that the player looks for.</param>
    /// <param name="waitForClose">Ends only when the screen has closed.</param>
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

    /// <summary>Leads the player to an award that was seen elsewhere.</summary>
    public async Task ShowAward(SeasonPassProgress.SearchAwardData award)
    {
        await ShowSeasonPassScreen(new(award.index, award.isGolden));
        AnalyticsEvent.SeasonPassRedirect(award.stack.itemId).ClientTrack();
    }

    /// <summary>Gives the last awards of a season that is over, and shows them.</summary>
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
        // The next one begins when the player has seen how this one ended.
        if (FinishedData == null)
            await TryToStart();
        else
            AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Begins the first season that may begin, or waits until one may.</summary>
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

    /// <summary>The awards wait until the player turns to them.</summary>
    async Task OnTimeEnds()
    {
        if (!_changing.Locked && Module is { IsActiveNotCompleted: true, CanBeCompleted: true })
            await End(new SeasonPass.CompleteProgress());
    }

    /// <summary>What the request gives is shown later. The store may still owe the player the golden side, so it is asked first.</summary>
    async Task End(Module<SeasonPass>.Request<Inventory.RewardsResponse> request)
    {
        foreach (var controller in _controllers)
            controller.Finish();
        ProgressWidgets.Instance?.ClearWidgetsOfType<SeasonPassQuestWidgetData>();
        using var busy = _changing.Lock();
        await IAPManager.Instance.WaitForPurchase();
        // A purchase can take long, and the game may have begun anew.
        if (IsDestroyed || Module.progress is not { } season)
            return;
        // Without its awards a season isn't over for the player.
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
        var ending = ScreenController.Screen<SeasonPassEndScreen>().Show(finished.receivedRewards);
        await ending;
        FinishedData = null;
        await ending.WaitForClose();
        // Who lit lamps and has no ticket is asked once more.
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
        /// <summary>The day on which the player last came.</summary>
        public int lastDay;
    }
}
