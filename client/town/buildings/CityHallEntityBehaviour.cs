using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Modules;

namespace Corvane.Town;

/// <summary>The city hall, where the player's card lies.</summary>
public sealed class CityHallEntityBehaviour : CityBuildingBehaviour
{
    CityHallToolTip? _cityHallTooltip;

    static bool HasCard => Inventory.InstanceReadonly.level >= GlobalConfigs.Instance.AvatarsLevelRequired;

    /// <summary>The orders of guests wait there nearly always.</summary>
    protected override bool SignMakesRoom => false;

    protected override Task OnSpawn()
    {
        OwnWhileSpawned(Status.Follow(UpdateTooltip));
        OwnWhileSpawned(Variables.Follow(UpdateTooltip));
        OwnWhileSpawned(Inventory.LevelObserver.Follow(UpdateTooltip));
        return base.OnSpawn();
    }

    protected override Task OnTapBuilt() => HasCard ? ScreenController.Screen<ProfileScreen>().Show(false) : base.OnTapBuilt();

    /// <summary>Who has taken the picture off the main screen, and has never come here, is shown where it is.</summary>
    void UpdateTooltip()
    {
        var storage = ProfileScreen.StorageData.Data;
        _cityHallTooltip = ShowSign(HasCard && (storage.CanShowNewTip || storage is { isPlayerKnowAboutCityHall: false, isAvatarHidedFromHUD: true }), _cityHallTooltip);
    }
}
