using Corvane.Farm;
using Corvane.World;

namespace Corvane.Town;

// The construction site during an upgrade. A wall surrounds the lot. Scaffolding replaces the building, and its model changes with time.
// When the time is up, the new building appears inside the scaffolding. When the player has finished the upgrade, wall and scaffolding disappear.
public partial class CityBuildingBehaviour
{
    readonly BuildingInScaffolding _newBuilding = new();
    EntityWall? _entityWall;

    /// <summary>The timer for the next model of the scaffolding.</summary>
    Timer? _constructTimer;

    /// <summary>The name of the last scaffolding model. <see cref="CreateView"/> uses it to tell scaffolding from buildings.</summary>
    string _scaffoldingName = "";

    /// <summary>Whether the scaffolding is being removed.</summary>
    public bool UpgradeFinishInProgress { get; private set; }

    /// <summary>Shows the construction site during an upgrade, otherwise the building.</summary>
    public override async Task UpdateFromProfile()
    {
        _constructTimer?.Stop();
        if (upgradeInProgress)
            _entityWall ??= EntityWall.Create(slotData.wall, Object);
        // If no scaffolding is configured for the current progress, the building or the empty lot is shown.
        if (upgradeInProgress && GlobalContent.instance!.buildingsContruct.GetConstruct(profileSlot, out var nextUpdate) is { } scaffolding)
            await ShowScaffolding(scaffolding.guid, nextUpdate);
        else
            await base.UpdateFromProfile();
    }

    /// <summary>Creates the view for a model that has loaded. Scaffolding is scaled to the width of the lot.</summary>
    protected override EntityView CreateView(SceneObject model)
    {
        // The lot width for which scaffolding is made, in cells.
        const float UsualWidth = 3;
        if (IsCurrentView(_scaffoldingName))
            model.Scale = new((LandData.Instance.lotWidths.FirstOrDefault(entry => entry.lot == sceneId)?.width ?? UsualWidth) / UsualWidth);
        return base.CreateView(model);
    }

    /// <summary>Calls <see cref="UpdateFromProfile"/> without waiting for it, as a callback for timers.</summary>
    void UpdateFromProfileSync() => UpdateFromProfile().Forget();

    /// <summary>Shows a model of the scaffolding and, when the time is up, the new building inside it. Also updates the paving and the vehicles.</summary>
    /// <param name="nextUpdate">The time at which the next model must replace this one, or null if none follows before the end of the upgrade.</param>
    async Task ShowScaffolding(string model, Timestamp? nextUpdate)
    {
        if (nextUpdate is { Passed: false } next)
        {
            _constructTimer = Timer.SetTimeout(UpdateFromProfileSync, next);
            OwnWhileSpawned(_constructTimer.Stop);
        }
        UpdateArea();
        UpdateVehicles().Forget();
        _scaffoldingName = model;
        bool isShown = await ReplaceView(model);
        if (isShown && CanFinishBuild && GetView() is { } building)
            await _newBuilding.Show(building.guid, scaffolding: View!.Object);
    }

    /// <summary>Removes the wall and the scaffolding with an animation, and shows the finished building.</summary>
    async Task FinishUpgrade()
    {
        UpgradeFinishInProgress = true;
        using var end = new Finally(() => UpgradeFinishInProgress = false);
        var wall = Utils.Take(ref _entityWall).Alive();
        var building = _newBuilding.View;
        await Task.WhenAll(
            View.Alive()?.Object.GetOrAdd<ContructFinishView>().Hide(building?.Object) ?? Task.CompletedTask,
            wall?.Hide() ?? Task.CompletedTask);
        await UpdateFromProfile();
        // A building that was already visible inside the scaffolding only bounces.
        if (building != null)
            View.Alive()?.PlayClickAnim().Forget();
        else
            View.Alive()?.FadeIn();
    }
}
