using Corvane.World;

namespace Corvane.Farm;

// The construction site: scaffolding whose model changes with time. When the time is over, the finished building appears inside it.
public partial class BuildingEntityBehaviour
{
    /// <summary>Runs until the next model of the scaffolding is due.</summary>
    Timer? _constructTimer;

    /// <summary>The finished building while it is inside the scaffolding, otherwise null. The entity's current view is the scaffolding then.</summary>
    EntityView? _house;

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
        OwnWhileSpawned(() => _constructTimer?.Stop());
        // If the player has just placed the building, it already has its final model. The player can go on while that is replaced.
        if (BuildInProgress && View.Alive() is { } finished)
            BeginSite(finished).Forget();
        else if (!IsBuilt)
            await ShowConstructView();
        await base.ShowFirstView();
    }

    /// <summary>Replaces the final model with the construction site, behind a cloud of dust.</summary>
    async Task BeginSite(EntityView finished)
    {
        var run = GameRun.Current;
        await Puff.Cover(Object, finished);
        // The player may have removed the building in the meantime, or the game may have restarted.
        if (IsDestroyed || run.IsOver)
            return;
        await ShowConstructView();
        View.Alive()?.FadeIn();
    }

    /// <summary>Shows the construction site in its current state. Called again when the next model is due, and when the countdown ends.</summary>
    async Task ShowConstructView()
    {
        if (profileBuilding is not { BuildInProgress: true } building)
            return;
        // Buildings without models for each stage of the construction have a common one for their size.
        string site = GlobalContent.instance!.buildingsContruct.GetConstruct(building, out var nextStage)?.guid
            ?? $"buildingSite{Math.Clamp((int)Data.sizeX, 1, 5)}";
        Timer.SetTimeout(ref _constructTimer, UpdateConstructView, nextStage is { Passed: false } ? nextStage : null);
        // Also false if a later call has requested another model in the meantime. That call does the rest.
        bool isShown = await ReplaceView(site);
        if (!isShown || IsBuilt)
            return;
        BuildTooltip.Show(SignHeight, building.stepTime, building.buildDuration, UpdateConstructView);
        if (CanFinishBuild)
            await ShowInScaffolding();
    }

    void UpdateConstructView() => ShowConstructView().Forget();

    /// <summary>Shows the finished building inside the scaffolding, until the player completes the construction with a click.</summary>
    async Task ShowInScaffolding()
    {
        if (_house.Alive() != null)
            return;
        var house = await BuildModel(MainView);
        // While the model was loading, the player may have completed the construction, or another call may have shown the building.
        if (IsDestroyed || IsBuilt || _house.Alive() != null)
        {
            house.Destroy();
            return;
        }
        _house = Object.AddChild(CreateView(house));
        _house.UpdateState();
    }

    /// <summary>Removes the construction site, and shows the final model instead. Returns false if that model can't be shown.</summary>
    async Task<bool> SetMainView()
    {
        if (IsCurrentView(MainView))
            return true;
        if (View.Alive() is { } site)
            await site.Object.GetOrAdd<ContructFinishView>().Hide();
        if (Utils.Take(ref _house).Alive() is { } house)
        {
            // The building was already visible inside the scaffolding, so it only bounces.
            SetView(house, destroy: true);
            house.PlayClickAnim().Forget();
            return true;
        }
        bool isShown = await ReplaceView(MainView);
        if (isShown)
            View.Alive()?.FadeIn();
        return isShown;
    }
}
