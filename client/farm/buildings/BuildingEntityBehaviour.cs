using Corvane.Gui.Shell;
using Corvane.Gui.World;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A building of the farm: first a building site with a timer, then what it was built for.</summary>
public partial class BuildingEntityBehaviour : PlayerEntityBehaviour, ISpeedable
{
    readonly WaitTooltips _buildTooltip;
    Timer? _constructTimer;

    /// <summary>The finished building, as long as it stands within its scaffolding.</summary>
    EntityView? _mainView;

    public BuildingEntityBehaviour() => (Sign, _buildTooltip) = (new(this), new(this));

    public PlayerBuilding? profileBuilding => profileEntity as PlayerBuilding;

    /// <summary>The land that it stands on.</summary>
    public ExpansionBehaviour? Expansion => GameScenePlayerMap.Get(Scene)?.GetExpansion(base.position);

    public bool IsBuilt => profileBuilding is not { IsBuilt: false };

    public bool Unlocked => Expansion?.Unlocked != false;

    public bool UnlockedAndBuilt => Unlocked && IsBuilt;

    public bool BuildInProgress => profileBuilding is { BuildInProgress: true };

    /// <summary>The time of the step is up, and the player has seen it run out.</summary>
    public bool CanFinishBuild => BuildInProgress && profileBuilding!.stepTime.Passed && !IsTimerActive;

    public override int tapPriority => Unlocked ? base.tapPriority : IDefaultTapHandler.Untappable;

    public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(profileBuilding!.stepTime);

    public async Task<bool> DoSpeedup()
    {
        using var busy = Lock();
        if (!await UserGlobal.SendRequestIfEnough(GetSpeedupCost(), new PlayerMap.SpeedupBuildingStepRequest { id = SceneId }, LocationType.Farm, profileBuilding!.stepTime))
            return false;
        _buildTooltip.Complete();
        Changed();
        return true;
    }

    /// <summary>Ends a step of the construction, or begins one.</summary>
    public async Task Build()
    {
        using var busy = Lock();
        var response = await new PlayerMap.BuildBuildingStepRequest { id = SceneId };
        ItemStack[] rewards = [.. response.rewards ?? []];
        using (new FakeStack(rewards).Fly())
        {
            if (IsBuilt)
                await SetMainView();
            else
            {
                SoundConfig.C.startConstructEvent.PlayOnceInDefault();
                await ShowConstructView();
            }
            Changed();
        }
        ShowReward(rewards);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    public override void SetEditing(bool value)
    {
        base.SetEditing(value);
        _mainView.Alive()?.SetEditing(value);
    }

    public override void SetCanPlace(bool fits)
    {
        base.SetCanPlace(fits);
        _mainView.Alive()?.SetCanPlace(fits);
    }

    /// <summary>It lies in the shade of closed land.</summary>
    public virtual void SetLockedState(bool isLocked) => (View.Alive() as PlayerEntityView)?.SetLockedState(isLocked);

    /// <summary>In units of the world, above its place.</summary>
    internal float SignHeight => MathF.Max(View.Alive()?.Bounds.Max.Y ?? 0, Data.height) + .2f;

    /// <summary>What waits for the player here.</summary>
    protected EntitySign Sign { get; }

    /// <summary>The sign over its site still counts.</summary>
    bool IsTimerActive => _buildTooltip.IsTimerActive;

    protected override EntityView CreateView(SceneObject model)
    {
        var view = new PlayerEntityView(model);
        view.SetLockedState(Expansion?.Locked == true);
        return view;
    }

    protected override void OnSetup()
    {
        // The clock may have been set back since it was placed.
        if (!IsBuilt && profileBuilding!.buildDuration.IsZero && (!BuildInProgress || CanFinishBuild))
            Build().Forget();
    }

    protected override async Task ShowFirstView()
    {
        if (!IsBuilt && BuildInProgress && View.Alive() is { } finished)
            BeginSite(finished).Forget();
        else if (!IsBuilt)
            await ShowConstructView();
        await base.ShowFirstView();
    }

    /// <summary>The player has just placed it, and saw it as it will be.</summary>
    async Task BeginSite(EntityView finished)
    {
        var run = GameRun.Current;
        await Puff.Cover(Object, finished);
        if (IsDestroyed || run.IsOver)
            return;
        await ShowConstructView();
        View.Alive()?.FadeIn();
    }

    protected override async Task OnSpawn()
    {
        await base.OnSpawn();
        // It may have been given back while its look was loaded.
        if (IsDestroyed)
            return;
        if (IsBuilt)
            OnBuilt();
        FollowQuests();
    }

    protected override void OnDespawn()
    {
        _constructTimer?.Stop();
        base.OnDespawn();
    }

    /// <summary>It is ready for use: at once, or when its construction has ended.</summary>
    protected virtual void OnBuilt() { }

    protected virtual void OnTapBuilt() { }

    protected sealed override async Task OnTap()
    {
        OnTapSound();
        View.Alive()?.PlayClickAnim();
        if (TryStartQuest())
            return;
        if (IsBuilt)
            OnTapBuilt();
        else
            await OnTapBuildProgress();
    }

    async Task OnTapBuildProgress()
    {
        if (!BuildInProgress || profileBuilding!.stepTime.Passed)
            await Build();
        else
            _buildTooltip.HideWhileOpen(SpeedupTooltip.Show(this, SignHeight, Data.icon.guid, Data.caption,
                () => profileBuilding is { IsBuilt: false } site ? (site.stepTime, site.buildDuration) : null, this));
    }

    void UpdateConstructView() => ShowConstructView().Forget();

    /// <summary>It grows from stage to stage. When the time is up, the finished house stands within the scaffolding.</summary>
    async Task ShowConstructView()
    {
        _constructTimer?.Stop();
        if (IsBuilt || profileBuilding is not { BuildInProgress: true } building)
            return;
        Timestamp? nextStage = null;
        string site = GlobalContent.instance?.buildingsContruct.GetConstruct(building, out nextStage)?.guid ?? $"buildingSite{Math.Clamp((int)Data.sizeX, 1, 5)}";
        if (nextStage is { Passed: false } next)
            _constructTimer = Timer.SetTimeout(UpdateConstructView, next);
        if (!await ReplaceView(site) || IsBuilt)
            return;
        _buildTooltip.Show(SignHeight, building.stepTime, building.buildDuration, UpdateConstructView);
        if (CanFinishBuild && _mainView.Alive() == null)
            ShowMainView(await BuildModel(MainView));
    }

    /// <summary>The time is up. It only waits for the player, who may have come meanwhile.</summary>
    void ShowMainView(SceneObject house)
    {
        if (IsDestroyed || IsBuilt || _mainView.Alive() != null)
        {
            house.Destroy();
            return;
        }
        _mainView = Object.AddChild(CreateView(house));
        _mainView.UpdateState();
    }

    /// <summary>Takes the scaffolding down, if there is one.</summary>
    async Task SetMainView()
    {
        _buildTooltip.Close();
        if (!IsCurrentView(MainView))
        {
            if (View.Alive() is { } site)
                await site.Object.GetOrAdd<ContructFinishView>().Hide();
            var house = _mainView.Alive();
            _mainView = null;
            if (house != null)
                SetView(house, destroy: true);
            else if (!await ReplaceView(MainView))
                return;
            View.Alive()?.Appear(wasSeen: house != null);
        }
        // What takes no time to build isn't in the scene yet. OnSpawn calls it then.
        if (Spawned)
            OnBuilt();
        TryShowQuestTooltip(QuestSystem.GetAvailableQuest(this));
    }
}
