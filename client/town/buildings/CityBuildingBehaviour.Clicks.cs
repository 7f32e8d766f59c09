using Corvane.Gui;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Gui.World;

namespace Corvane.Town;

// What happens when the player clicks the building. Special buildings override OnTapBuilt or ShowBuildingScreen.
public partial class CityBuildingBehaviour
{
    static readonly Lkey CompleteHeader = "Finish the building";
    static readonly Lkey CompleteTip = "Materials come with new levels, from the market and by ship";
    static readonly Lkey CompleteButton = "Finish";

    protected sealed override async Task OnTapSlot()
    {
        (slotData.sounds?.tapEvent ?? SoundConfig.C.defaultEntityTapEvent).PlayOnceInDefault();
        if (TryStartQuest())
            return;
        await (upgradeInProgress ? OnTapUpgrade() : OnTapBuilt());
    }

    Task OnTapUpgrade()
    {
        if (CanFinishBuild)
            return UpgradeWithCost(levelData.finishCost);
        ShowSpeedupTooltip();
        return Task.CompletedTask;
    }

    /// <summary>Finishes the upgrade. If that costs items, a popup first asks the player for them.</summary>
    async Task UpgradeWithCost(ItemStack[] cost)
    {
        bool isAccepted = cost.Length == 0 || await ScreenController.Screen<NeedResourcesPopup>()
            .Show(new NeedResourcesPopup.PopupData(cost, LocationType.City, CompleteHeader, CompleteTip, CompleteButton))
            .WaitForResult<NeedResourcesPopup, bool>();
        if (isAccepted)
            await Upgrade();
    }

    /// <summary>Shows the remaining time of the current upgrade, with a button for paying diamonds to end it immediately.</summary>
    public SpeedupTooltip ShowSpeedupTooltip()
    {
        var tooltip = SpeedupTooltip.Show(
            this, TooltipHeight, "hammer", slotData.caption, () => upgradeInProgress ? (profileSlot.stepTime, profileSlot.buildDuration) : null, this);
        SetActiveTooltip(tooltip);
        return tooltip;
    }

    /// <summary>Handles a click while no upgrade is running. Opens the building's screen.</summary>
    protected virtual Task OnTapBuilt() => ShowBuildingScreen();

    /// <summary>Opens the screen for the next level. At the last level, offers the building's skins or shows its name.</summary>
    protected virtual Task ShowBuildingScreen() =>
        canUpgrade ? ScreenController.Screen<CityBuildingScreen>().Show(this) : AnySkinAvailable ? ShowSkins() : ShowName();

    /// <summary>Opens the <see cref="UnlockBuildingScreen"/> for this building, and starts construction if the player accepts.</summary>
    protected Task OfferToBuild() => OfferToBuild(GetRequirementWithDependencies());

    /// <inheritdoc cref="OfferToBuild()"/>
    /// <param name="missing">What the player needs first, or null if construction can start.</param>
    protected async Task OfferToBuild(Requirement? missing)
    {
        using var busy = Lock();
        bool isAccepted = await ScreenController.Screen<UnlockBuildingScreen>()
            .Show(new UnlockBuildingScreen.Data(this, missing))
            .WaitForResult<UnlockBuildingScreen, bool>();
        if (isAccepted)
            Upgrade().Forget();
    }
}
