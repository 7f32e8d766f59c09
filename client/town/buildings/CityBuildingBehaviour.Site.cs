using Corvane.Farm;
using Corvane.World;

namespace Corvane.Town;

// The construction site during an upgrade. A wall surrounds the lot. Scaffolding replaces the building, and its model changes with time.
// When the time is up, the new building appears inside the scaffolding. When the player has finished the upgrade, wall and scaffolding disappear.
public partial class CityBuildingBehaviour
{
    EntityWall? _entityWall;

    /// <summary>The name of the last scaffolding model. <see cref="CreateView"/> only gets the model itself, so it compares the name.</summary>
    string _scaffoldingName = "";

    /// <summary>The timer for the next model of the scaffolding.</summary>
    Timer? _constructTimer;

    /// <summary>The new building inside the scaffolding. It belongs to the scaffolding and is destroyed with it.</summary>
    EntityView? _finishUpgradeView;

    bool _finishUpgradeViewLoading;

    /// <summary>Whether the scaffolding is being removed.</summary>
    public bool UpgradeFinishInProgress { get; private set; }

    /// <summary>Shows the construction site during an upgrade, otherwise the building.</summary>
    public override async Task UpdateFromProfile()
    {
        _constructTimer?.Stop();
        if (upgradeInProgress)
            _entityWall ??= EntityWall.Create(slotData.wall, Object);
        // Without scaffolding for this stage, the building or the empty lot is shown. Scaffolding with an empty name leaves the view as it is.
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

    /// <summary>Does the same for the construction site as the base class does for a building: shows its model, the paving and the vehicles.</summary>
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
        if (isShown && CanFinishBuild)
            await ShowFinishView();
    }

    /// <summary>Shows the new building inside the scaffolding, unless it is already there or loading.</summary>
    async Task ShowFinishView()
    {
        if (_finishUpgradeView.Alive() != null || _finishUpgradeViewLoading || GetView() is not { } view)
            return;
        _finishUpgradeViewLoading = true;
        using var end = new Finally(() => _finishUpgradeViewLoading = false);
        var scaffolding = View!.Object;
        // Null if the scaffolding was replaced in the meantime.
        var house = await App.Assets.BuildAsync(view.guid, scaffolding);
        if (house == null)
            return;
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
