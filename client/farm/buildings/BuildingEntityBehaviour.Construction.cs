using Corvane.Gui.Shell;
using Corvane.Gui.World;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Farm;

// The construction site: its models, its countdown, and the clicks that start and finish the construction.
public partial class BuildingEntityBehaviour
{
    readonly ConstructionTooltip _buildTooltip;

    /// <summary>Updates the construction site when its model changes next.</summary>
    Timer? _constructTimer;

    /// <summary>The final model while it is inside the scaffolding, otherwise null. The entity's current view is the construction site then.</summary>
    EntityView? _house;

    /// <summary>Whether the player can finish the current construction step: its time is over, and the countdown above the site has stopped.</summary>
    public bool CanFinishBuild => BuildInProgress && profileBuilding!.stepTime.Passed && !IsTimerActive;

    bool IsTimerActive => _buildTooltip.IsTimerActive;

    public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(profileBuilding!.stepTime);

    public async Task<bool> DoSpeedup()
    {
        using var busy = Lock();
        if (!await UserGlobal.SendRequestIfEnough(
            GetSpeedupCost(), new PlayerMap.SpeedupBuildingStepRequest { id = SceneId }, LocationType.Farm, profileBuilding!.stepTime))
            return false;
        _buildTooltip.Complete();
        Changed();
        return true;
    }

    /// <summary>Starts the construction, or finishes its current step and gives the reward for it.</summary>
    public async Task Build()
    {
        using var busy = Lock();
        var response = await new PlayerMap.BuildBuildingStepRequest { id = SceneId };
        ItemStack[] rewards = [.. response.rewards ?? []];
        // The counters leave the rewards out until ShowReward lets them fly there.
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
        _house.Alive()?.SetEditing(value);
    }

    public override void SetCanPlace(bool fits)
    {
        base.SetCanPlace(fits);
        _house.Alive()?.SetCanPlace(fits);
    }

    protected override async Task ShowFirstView()
    {
        // If the player has just placed the building, it already has its final model. The player can go on while that is replaced.
        if (BuildInProgress && View.Alive() is { } finished)
            BeginSite(finished).Forget();
        else if (!IsBuilt)
            await ShowConstructView();
        await base.ShowFirstView();
    }

    protected override void OnDespawn()
    {
        _constructTimer?.Stop();
        base.OnDespawn();
    }

    /// <summary>Replaces the final model with a construction site, behind a cloud of dust.</summary>
    async Task BeginSite(EntityView finished)
    {
        var run = GameRun.Current;
        await Puff.Cover(Object, finished);
        if (IsDestroyed || run.IsOver)
            return;
        await ShowConstructView();
        View.Alive()?.FadeIn();
    }

    /// <summary>Handles a click on the construction site. During the countdown, shows a tooltip with a button that ends it for diamonds.</summary>
    async Task OnTapBuildProgress()
    {
        if (!BuildInProgress || profileBuilding!.stepTime.Passed)
            await Build();
        else
            _buildTooltip.HideWhileOpen(SpeedupTooltip.Show(this, SignHeight, Data.icon.guid, Data.caption,
                () => profileBuilding is { IsBuilt: false } site ? (site.stepTime, site.buildDuration) : null, this));
    }

    /// <summary>Shows the current model of the construction site. Called again when the next model is due, and when the countdown ends.</summary>
    async Task ShowConstructView()
    {
        _constructTimer?.Stop();
        if (profileBuilding is not { BuildInProgress: true } building)
            return;
        // Buildings without models for each stage of the construction have a common one for their size.
        string site = GlobalContent.instance!.buildingsContruct.GetConstruct(building, out var nextStage)?.guid
            ?? $"buildingSite{Math.Clamp((int)Data.sizeX, 1, 5)}";
        if (nextStage is { Passed: false } next)
            _constructTimer = Timer.SetTimeout(UpdateConstructView, next);
        // Also false if a later call has requested another model in the meantime. That call does the rest.
        bool isShown = await ReplaceView(site);
        if (!isShown || IsBuilt)
            return;
        _buildTooltip.Show(SignHeight, building.stepTime, building.buildDuration, UpdateConstructView);
        if (CanFinishBuild)
            await ShowInScaffolding();
    }

    void UpdateConstructView() => ShowConstructView().Forget();

    /// <summary>Shows the final model of the building inside the scaffolding. The player can now complete the construction with a click.</summary>
    async Task ShowInScaffolding()
    {
        if (_house.Alive() != null)
            return;
        var house = await BuildModel(MainView);
        // The player may have completed the construction while the model was loading.
        if (IsDestroyed || IsBuilt || _house.Alive() != null)
        {
            house.Destroy();
            return;
        }
        _house = Object.AddChild(CreateView(house));
        _house.UpdateState();
    }

    /// <summary>Shows the final model, and completes the construction in the scene.</summary>
    async Task SetMainView()
    {
        _buildTooltip.Close();
        bool isShown = IsCurrentView(MainView) || await ReplaceSite();
        if (!isShown)
            return;
        // A building that takes no time to build is finished before it is in the scene. OnSpawn calls OnBuilt later.
        if (Spawned)
            OnBuilt();
        TryShowQuestTooltip(QuestSystem.GetAvailableQuest(this));
    }

    /// <summary>Removes the construction site, and shows the final model instead. Returns false if that model can't be shown.</summary>
    async Task<bool> ReplaceSite()
    {
        if (View.Alive() is { } site)
            await site.Object.GetOrAdd<ContructFinishView>().Hide();
        var house = _house.Alive();
        _house = null;
        if (house != null)
            SetView(house, destroy: true);
        else if (!await ReplaceView(MainView))
            return false;
        View.Alive()?.Appear(wasSeen: house != null);
        return true;
    }
}
