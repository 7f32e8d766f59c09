using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Tells the tales in the world: it begins each when its time has come, and shows there what belongs to it.</summary>
public sealed partial class GameSceneTales : WorldComponent<GameSceneTales>
{
    /// <summary>Seconds in which the river changes.</summary>
    const float NightTime = 1.5f;

    /// <summary>Those that the player may not hear yet, in the order in which they are looked for.</summary>
    readonly List<TaleData> _pendingTales = [];

    /// <summary>Of the actions against the clock.</summary>
    readonly Dictionary<TaleActionData, Timer> _actionTimers = [];

    TaleEntityBehaviour? _tooltipEntity;

    /// <summary>A tale has begun or gone on.</summary>
    public readonly record struct Changed : EventManager.IEvent;

    /// <summary>None between tales.</summary>
    public TaleData? ActiveTale { get; private set; }

    /// <summary>May begin as soon as nothing else goes on.</summary>
    public TaleData? NextTale { get; private set; }

    public bool HasNextTale => NextTale is not null;

    /// <summary>The one that the player can reach first.</summary>
    public TaleData? FirstPendingTale => _pendingTales.MinBy(tale => tale.level);

    /// <summary>Comes after the one that has just been told, though the player may not hear it yet.</summary>
    static TaleData? FollowingTale => TaleData.AllEnabled.Where(tale => !Module.IsComplete(tale)).MinBy(tale => tale.level);

    /// <summary>How far the tale is. The player holds that many of its reward items.</summary>
    public int CurrentRewardAmount => ActiveTale is { } tale ? Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(tale.rewardItem!, 1)) : 0;

    /// <summary>So many bring the last reward.</summary>
    public int TotalRewardAmount => ActiveTale?.TotalRewardAmount ?? 0;

    /// <summary>The last reward is sure, even if the player does only what must be done.</summary>
    public bool EnoughtRewards => Module.progress is not { IsLastRewardSure: false };

    /// <summary>There is a tale to look at, or the next one to look forward to.</summary>
    public bool CanShowTaleButton => ActiveTale is not null || Module.HasCompletedAnyTale && _pendingTales.Count > 0;

    public bool CanCompleteAnyAction => ActiveTale is { } tale && tale.Actions.Any(action => Module.CanCompleteAction(action, checkRewarded: false));

    /// <summary>The running tale is paid with it.</summary>
    public bool IsActiveTaleCost(ItemStack stack) => IsOne(stack, ActiveTale?.costItem);

    /// <summary>The running tale gives it.</summary>
    public bool IsActiveTaleReward(ItemStack stack) => IsOne(stack, ActiveTale?.rewardItem);

    static Tales Module => Tales.InstanceReadonly;

    /// <summary>The player has left, or is about to come back.</summary>
    bool IsGone => IsDestroyed || Profile.current == null;

    public override void WorldLoaded()
    {
        base.WorldLoaded();
        Own(StopTimers);
        PlayAnimations([.. TaleData.AllEnabled.OrderBy(tale => tale.level)]);
        if (Module.progress is { } progress)
            StartTale(progress.id);
        else
            WaitNextTaleStart();
    }

    /// <summary>Begins the next tale: its things appear, its first scene plays, and the player gets what it starts with.</summary>
    public async Task StartNextTale()
    {
        if (NextTale is not { } tale)
            return;
        ItemStack[] rewards = [.. (await new Tales.StartTale { id = tale }).rewards ?? []];
        NextTale = null;
        using (new FakeStack(rewards).Fly())
        {
            if (IsAboutRiver(tale))
                await ChangeRiver(TerrainType.ShallowWater);
            if (IsGone)
                return;
            await ScreenController.LeaveFor(() => Begin(tale));
        }
        if (!IsGone)
            DropSystem.Drop(rewards, WorldController.Instance!.CameraController.WorldFocus);
    }

    async Task Begin(TaleData tale)
    {
        await SpawnEntitiesAsync(tale);
        if (IsGone)
            return;
        PlayAnimations(tale);
        StartTale(tale);
        await StartScenario(tale.startScenario, ScenarioType.StartTale, tale);
    }

    /// <summary>For developers: does those actions at once, without their scenes and rewards.</summary>
    public async Task CheatCompleteTaleActions(List<TaleActionData> actions)
    {
        if (ActiveTale is not { } tale)
            return;
        // What the tale has given would else open over the night in which the river rises, and keep it from ending.
        using (AutoScreenSystem.Lock())
        {
            await new Cheat.CompleteTaleAction { taleActions = actions };
            if (IsGone)
                return;
            bool isComplete = Module.IsComplete(tale);
            await UpdateTale(tale, isComplete);
            if (IsGone)
                return;
            if (isComplete)
                CompleteTale(tale);
        }
        EventManager.Instance.Dispatch(new Changed());
        AutoScreenSystem.TryShowScreens().Forget();
    }

    static bool IsOne(ItemStack stack, SpecialItemData? item) => item is not null && item.Equals(stack.specialItem);

    void StartTale(TaleData tale)
    {
        ActiveTale = tale;
        EventManager.Instance.Dispatch(new Changed());
        UpdateActionTimers();
        UpdateTooltip(show: true);
    }

    void WaitNextTaleStart()
    {
        foreach (var tale in TaleData.AllEnabled.Where(tale => !Module.IsComplete(tale)))
            WaitTaleStart(tale);
    }

    void WaitTaleStart(TaleData tale)
    {
        if (_pendingTales.Contains(tale))
            return;
        _pendingTales.Add(tale);
        var waiting = Await.GetAwaiter(tale);
        if (waiting.IsCompleted)
        {
            OnUnlocked();
            return;
        }
        waiting.OnCompleted(OnUnlocked);
        Own(() => waiting.Cancel(OnUnlocked));

        // One tale at a time. The others are looked for again when it has been told.
        void OnUnlocked()
        {
            _pendingTales.Remove(tale);
            if (ActiveTale is null)
                NextTale ??= tale;
        }
    }

    /// <summary>The world follows what the player has done for the tale.</summary>
    async Task UpdateTale(TaleData tale, bool isComplete)
    {
        // What takes the place of something is there before that goes.
        if (!isComplete)
            await SpawnEntitiesAsync(tale);
        if (IsGone)
            return;
        DestroyEntities(tale);
        await 0f;
        if (IsGone)
            return;
        UpdateActionTimers();
        if (!isComplete)
        {
            PlayAnimations(tale);
            UpdateTooltip(show: true);
            return;
        }
        UpdateTooltip(show: false);
        if (IsAboutRiver(tale))
            await ChangeRiver(TerrainType.Default);
    }

    static bool IsAboutRiver(TaleData tale) => tale.Equals(GlobalConfigs.Instance.tales.shallowWater);

    /// <summary>The river falls and rises unseen.</summary>
    async Task ChangeRiver(TerrainType type)
    {
        var night = await ScreenController.Screen<BlackScreen>().Show(BlackScreen.Data.Default with { duration = Duration.Zero });
        TerrainWorldComponent.Get(Scene)?.SetState(type);
        await Wait.RealSeconds(NightTime);
        await ScreenController.Instance.Dismiss(night);
    }

    /// <summary>What the tale leaves in the world comes at once, and not only when the player comes back.</summary>
    void CompleteTale(TaleData tale)
    {
        ActiveTale = null;
        SpawnEntities(tale).Forget();
        WaitNextTaleStart();
    }

    /// <summary>The first thing of the tale tells how far it is.</summary>
    void UpdateTooltip(bool show)
    {
        _tooltipEntity = _tooltipEntity.Alive() ?? GetEntities(ActiveTale!).FirstOrDefault(entity => entity.View != null);
        if (show)
        {
            _tooltipEntity?.ShowTooltip();
            return;
        }
        _tooltipEntity?.CloseTooltip();
        _tooltipEntity = null;
    }

    /// <summary>Whose time runs out meanwhile gets a little more.</summary>
    public void UpdateActionTimers()
    {
        StopTimers();
        foreach (var action in Module.ActiveTimepressActions)
            if (action is { finishTime.IsNull: false, ExtraTime: false })
                _actionTimers[action.actionData] = Timer.SetTimeout(() => OnActionTimer(action.actionData).Forget(), action.finishTime);
    }

    /// <summary>Whoever looks at the tasks sees that one is over. All others still have a little time when they come to look.</summary>
    async Task OnActionTimer(TaleActionData action)
    {
        _actionTimers.Remove(action);
        // When the computer has slept, the server first hears how late it is.
        await Wait.NextFrame;
        await Connection.WaitForPlayer();
        if (IsGone)
            return;
        var screen = ScreenController.Instance.GetTopScreen<TaleScreen>();
        // The last scene of the tale may still play.
        if (Module.GetProgress(action) is { CanStartExtraTime: true })
            await new Tales.StartExtraTime { setIgnoreExtraTime = screen != null };
        if (!IsGone && screen is { opened: true })
            screen.GetActionView(action)?.UpdateView();
    }

    void StopTimers()
    {
        foreach (var timer in _actionTimers.Values)
            timer.Stop();
        _actionTimers.Clear();
    }
}
