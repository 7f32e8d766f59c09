using Corvane.Gui.Town;
using Corvane.Gui.World;

namespace Corvane.Farm;

// Shows closed land: its ground, the buildings on it, and the signs and tooltips above it. CreateClosedView is called first and sets _look.
// Closed land always has Requirements.
public sealed partial class ExpansionBehaviour
{
    /// <summary>The ground, with a sign or tools on it. Null if the land was already open when the farm loaded.</summary>
    ExpansionView? _look;

    /// <summary>The sign above a building on land that the player can buy. If there is no building, the sign of <see cref="_look"/> replaces it.</summary>
    DistrictTooltip? _lockTooltip;

    /// <summary>The height of signs and tooltips above the land, in world units.</summary>
    float _signHeight = 1;

    /// <summary>The countdown while the land is being cleared. Closing it does nothing if it was never shown.</summary>
    ConstructionTooltip BuildTooltip => field ??= new(this);

    BuildingEntityBehaviour? Building => GetBuildings().FirstOrDefault();

    bool AnyBuildings => Building != null;

    void CreateClosedView()
    {
        _look = Object.AddChild(new ExpansionView(Data));
        if (Building is not { } building)
            return;
        // Signs and tooltips belong above the building, which isn't at the centre of the land.
        ui.CenterOffset = building.Object.WorldPosition - Object.WorldPosition;
        _signHeight = building.SignHeight;
        OwnWhileSpawned(Inventory.LevelObserver.Follow(UpdateBuildingSign));
        OwnWhileSpawned(PlayerCity.Follow(UpdateBuildingSign));
    }

    void UpdateClosedView()
    {
        _look!.Show(GetLook());
        UpdateBuildingState();
        if (InProgress)
            BuildTooltip.Show(_signHeight, UnlockTimer, Requirements!.time, UpdateViewState);
    }

    void RemoveClosedView()
    {
        UpdateBuildingState();
        BuildTooltip.Close();
        _look.Alive()?.ShowFinalView().Forget();
    }

    ExpansionView.Look GetLook()
    {
        if (AnyBuildings)
            return InProgress ? ExpansionView.Look.Bare : ExpansionView.Look.Shaded;
        if (InProgress)
            return UnlockTimer.Passed ? ExpansionView.Look.Cleared : ExpansionView.Look.Clearing;
        return CanBuyExpansion ? ExpansionView.Look.ForSale : ExpansionView.Look.Shaded;
    }

    /// <summary>Darkens the buildings on the land until the player buys it, and updates the sign above them.</summary>
    void UpdateBuildingState()
    {
        foreach (var building in GetBuildings())
            building.SetLockedState(Locked);
        UpdateBuildingSign();
    }

    /// <summary>Shows a sign above the building if the player can buy the land. The sign has a lock until the player meets the requirements.</summary>
    void UpdateBuildingSign()
    {
        bool isForSale = Locked && CanBuyExpansion;
        if (!isForSale || Building is not { } building)
        {
            _lockTooltip.Alive()?.Close();
            return;
        }
        if (_lockTooltip.Alive() is not { } sign)
        {
            sign = _lockTooltip = ui.AddUI(new DistrictTooltip(building.Data.icon.guid), _signHeight);
            sign.Show(this).Forget();
        }
        sign.SetLocked(Requirements!.prerequisites.GetRequirement() is not null);
    }

    /// <summary>Shows the remaining time of the clearing, with a button that ends it for diamonds.</summary>
    SpeedupTooltip ShowWait()
    {
        var whole = Requirements!.time;
        var tooltip = SpeedupTooltip.Show(this, _signHeight, "hammer", Expansion, () => InProgress ? (UnlockTimer, whole) : null, speedup: this);
        BuildTooltip.HideWhileOpen(tooltip);
        return tooltip;
    }
}
