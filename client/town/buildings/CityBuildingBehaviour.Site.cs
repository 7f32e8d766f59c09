using Corvane.Farm;
using Corvane.World;

namespace Corvane.Town;

// The construction site during an upgrade. First, a wall surrounds the lot, and scaffolding whose model changes with time replaces the building. When the
// time is up, the new building appears inside the scaffolding. When the player has finished the upgrade, the wall and the scaffolding disappear.
public partial class CityBuildingBehaviour
{
    EntityWall? _entityWall;

    /// <summary>Runs until the scaffolding needs its next model.</summary>
    Timer? _constructTimer;

    /// <summary>The new building inside the scaffolding. It belongs to the scaffolding and is destroyed with it.</summary>
    EntityView? _finishUpgradeView;

    /// <summary>Whether the scaffolding is being removed.</summary>
    public bool UpgradeFinishInProgress { get; private set; }

    /// <summary>Shows the construction site during an upgrade, otherwise the building.</summary>
    public override async Task UpdateFromProfile()
    {
        _constructTimer?.Stop();
        if (upgradeInProgress)
            _entityWall ??= EntityWall.Create(slotData.wall, Object);
        // The building stays visible during stages of the construction that have no scaffolding.
        if (upgradeInProgress && GlobalContent.instance!.buildingsContruct.GetConstruct(profileSlot, out var nextUpdate) is { } scaffolding)
            await ShowScaffolding(scaffolding.guid, nextUpdate);
        else
            await base.UpdateFromProfile();
    }

    /// <summary>Builds the model of the building or of its scaffolding. Scaffolding is scaled to the width of the lot.</summary>
    protected override async Task<SceneObject> BuildModel(string reference)
    {
        // The lot width for which scaffolding is made, in cells.
        const float UsualWidth = 3;
        bool isScaffolding = GlobalContent.instance!.buildingsContruct.IsTownConstruct(reference);
        float width = LandData.Instance.lotWidths.FirstOrDefault(entry => entry.lot == sceneId)?.width ?? UsualWidth;
        var model = await base.BuildModel(reference);
        if (isScaffolding)
            model.Scale = new(width / UsualWidth);
        return model;
    }

    protected override void OnDespawn()
    {
        _constructTimer?.Stop();
        base.OnDespawn();
    }

    /// <summary>Calls <see cref="UpdateFromProfile"/> without waiting for it, as a callback for timers.</summary>
    void UpdateFromProfileSync() => UpdateFromProfile().Forget();

    /// <summary>Does the same for the construction site as the base class does for a building: shows its model, the paving and the vehicles.</summary>
    /// <param name="nextUpdate">The time at which the next model must replace this one, or null if none follows before the end of the upgrade.</param>
    async Task ShowScaffolding(string model, Timestamp? nextUpdate)
    {
        if (Spawned && nextUpdate is { Passed: false } next)
            _constructTimer = Timer.SetTimeout(UpdateFromProfileSync, next);
        UpdateArea();
        UpdateVehicles().Forget();
        bool isShown = await ReplaceView(model);
        if (isShown && CanFinishBuild)
            await ShowFinishView();
    }

    /// <summary>Shows the new building inside the scaffolding, unless it is already there.</summary>
    async Task ShowFinishView()
    {
        if (_finishUpgradeView.Alive() != null || GetView() is not { } view)
            return;
        var scaffolding = View!.Object;
        var house = await App.Assets.BuildAsync(view.guid);
        // While the model was loading, the scaffolding may have been replaced, or another call may have shown the building.
        if (scaffolding.IsDestroyed || _finishUpgradeView.Alive() != null)
        {
            house.Destroy();
            return;
        }
        _finishUpgradeView = scaffolding.AddChild(new EntityView(house));
        _finishUpgradeView.UpdateViewOnConstruct(true);
    }

    /// <summary>Removes the wall and the scaffolding with an animation, and shows the finished building.</summary>
    async Task FinishUpgrade()
    {
        UpgradeFinishInProgress = true;
        using var end = new Finally(() => UpgradeFinishInProgress = false);
        var wall = Utils.Take(ref _entityWall).Alive();
        var house = _finishUpgradeView.Alive();
        await Task.WhenAll(
            View.Alive()?.Object.GetOrAdd<ContructFinishView>().Hide(house?.Object) ?? Task.CompletedTask,
            wall?.Hide() ?? Task.CompletedTask);
        await UpdateFromProfile();
        // A building that was already visible inside the scaffolding only bounces.
        if (house != null)
            View.Alive()?.PlayClickAnim().Forget();
        else
            View.Alive()?.FadeIn();
    }
}
