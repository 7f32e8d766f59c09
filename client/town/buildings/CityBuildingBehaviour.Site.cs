using Corvane.Farm;
using Corvane.World;

namespace Corvane.Town;

// The construction site during an upgrade: a wall, scaffolding that changes with time, and at the end the new building inside it.
public partial class CityBuildingBehaviour
{
    /// <summary>The lot width for which the models of construction sites are made, in cells. On other lots, they are scaled.</summary>
    const float SiteWidth = 3;

    EntityWall? _entityWall;

    /// <summary>The name of the last construction site's model, by which <see cref="CreateView"/> recognises it.</summary>
    string _site = "";

    /// <summary>The timer for the next model of the construction site.</summary>
    Timer? _constructTimer;

    /// <summary>A temporary view of the new building inside the scaffolding. Shown when the time is up, until the player finishes the upgrade.</summary>
    EntityView? _finishUpgradeView;

    bool _finishUpgradeViewLoading;

    /// <summary>Whether the scaffolding is being removed.</summary>
    public bool UpgradeFinishInProgress { get; private set; }

    /// <summary>Shows the construction site during an upgrade, otherwise the building.</summary>
    public override async Task UpdateFromProfile()
    {
        _constructTimer?.Stop();
        if (upgradeInProgress)
        {
            _entityWall ??= EntityWall.Create(slotData.wall, Object);
            if (GlobalContent.instance!.buildingsContruct.GetConstruct(profileSlot, out var nextUpdate) is { } site)
            {
                await ShowSite(site.guid, nextUpdate);
                return;
            }
        }
        await base.UpdateFromProfile();
    }

    /// <summary>Creates the view, and scales construction sites to the width of the lot.</summary>
    protected override EntityView CreateView(SceneObject model)
    {
        if (IsCurrentView(_site))
            model.Scale = new((LandData.Instance.lotWidths.FirstOrDefault(entry => entry.lot == sceneId)?.width ?? SiteWidth) / SiteWidth);
        return base.CreateView(model);
    }

    void UpdateFromProfileSync() => UpdateFromProfile().Forget();

    /// <summary>Shows a model of the construction site, until the next one must replace it.</summary>
    async Task ShowSite(string site, Timestamp? nextUpdate)
    {
        if (nextUpdate is { Passed: false } next)
            _constructTimer = Timer.SetTimeout(UpdateFromProfileSync, next);
        UpdateArea();
        UpdateVehicles().Forget();
        _site = site;
        bool isShown = await ReplaceView(site);
        if (isShown)
            await ShowFinishView();
    }

    /// <summary>Removes the wall and the scaffolding with an animation, and shows the finished building.</summary>
    async Task FinishUpgrade()
    {
        UpgradeFinishInProgress = true;
        using var end = new Finally(() => UpgradeFinishInProgress = false);
        var wall = _entityWall.Alive();
        _entityWall = null;
        var house = _finishUpgradeView.Alive();
        await Task.WhenAll(
            View.Alive()?.Object.GetOrAdd<ContructFinishView>().Hide(house?.Object) ?? Task.CompletedTask,
            wall?.Hide() ?? Task.CompletedTask);
        await UpdateFromProfile();
        View.Alive()?.Appear(wasSeen: house != null);
    }

    /// <summary>Shows the finished building inside the scaffolding once the time is up.</summary>
    async Task ShowFinishView()
    {
        if (!CanFinishBuild || _finishUpgradeView.Alive() != null || _finishUpgradeViewLoading || GetView() is not { } view)
            return;
        _finishUpgradeViewLoading = true;
        using var end = new Finally(() => _finishUpgradeViewLoading = false);
        var site = View!.Object;
        if (await App.Assets.BuildAsync(view.guid, site) is not { } house)
            return;
        _finishUpgradeView = site.AddChild(new EntityView(house));
        _finishUpgradeView.UpdateViewOnConstruct(true);
    }
}
