using Corvane.Gui;
using Corvane.Gui.Town;

namespace Corvane.Town;

/// <summary>The city hall, where the player can open the citizen card (<see cref="ProfileScreen"/>).</summary>
public sealed class CityHallEntityBehaviour : CityBuildingBehaviour
{
    CityHallToolTip? _cityHallTooltip;

    static bool HasCard => Inventory.InstanceReadonly.level >= GlobalConfigs.Instance.AvatarsLevelRequired;

    /// <summary>Always false, so that the tooltip of a resident's order doesn't hide the city hall's own sign.</summary>
    protected override bool TooltipsHideSigns => false;

    protected override Task OnSpawn()
    {
        OwnWhileSpawned(Status.Follow(UpdateTooltip));
        OwnWhileSpawned(Variables.Follow(UpdateTooltip));
        OwnWhileSpawned(Inventory.LevelObserver.Follow(UpdateTooltip));
        return base.OnSpawn();
    }

    protected override Task OnTapBuilt() => HasCard ? ScreenController.Screen<ProfileScreen>().Show(false) : base.OnTapBuilt();

    /// <summary>Shows the sign while the player has a reason to open the citizen card, such as a new avatar.</summary>
    void UpdateTooltip()
    {
        var storage = ProfileScreen.StorageData.Data;
        ShowSign(ref _cityHallTooltip, HasCard && (storage.CanShowNewTip || storage is { isPlayerKnowAboutCityHall: false, isAvatarHidedFromHUD: true }));
    }
}
