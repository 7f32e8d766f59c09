using Corvane.Gui.Town;

namespace Corvane.Town;

// The tooltips above the building:
// - An empty lot and a construction site have the buildTooltip. It is hidden while there is an activeTooltip, such as the offer to skip the waiting time.
// - An existing building has an activeTooltip. ShowNextTooltip chooses it: for the next level, a resident's order, the building's skins or a quest.
// - Special buildings also have signs, see CityBuildingBehaviour.Signs.cs.
// In the conditions, canUpgrade means that there is a next level, and CanUpgrade that the player's level is also high enough for it.
public partial class CityBuildingBehaviour
{
    /// <summary>Whether tooltips about the next level may appear. False if it requires more prosperity than is possible at the player's level.</summary>
    public virtual bool CanShowTooltip =>
        Missing?.GetRequirementByType(Requirement.Type.Prosperity) is not { } prosperity || prosperity.value <= ItemsMap.Instance.CurrentMaxProsperity;

    /// <summary>Updates the tooltip about the next level or, if none can be offered, the one about skins.</summary>
    /// <remarks>Called when the player's items or the town change. Orders and quests have their own methods, because they change at other times.</remarks>
    public override void UpdateTooltips()
    {
        if (upgradeInProgress)
            buildTooltip.Alive()?.UpdateState();
        else if (!isBuilt && canUpgrade)
            // While the player's level is too low, the tooltip exists, but shows nothing.
            ShowBuildTooltip();
        else
            UpdateOffer();
        UpdateSigns();
    }

    /// <summary>Shows the tooltip that the building must have now. Called when another one has closed, and at the end of an upgrade.</summary>
    protected override void ShowNextTooltip()
    {
        UpdateTooltips();
        // Only buildings without a next level show orders. An order replaces the tooltip about skins.
        UpdateOrderTooltip();
        // A quest only appears if there is no other tooltip.
        ShowAvailableQuest();
    }

    void ShowBuildTooltip()
    {
        if (buildTooltip.Alive() is { } current)
            current.UpdateState();
        else if (CanShowTooltip)
            CreateBuildTooltip(profileSlot.stepTime, profileSlot.buildDuration, levelData.finishCost, onComplete: UpdateFromProfileSync).Forget();
    }

    /// <summary>Offers the next level of an existing building or, if that isn't possible, shows the tooltip about its skins.</summary>
    void UpdateOffer()
    {
        if (CanUpgrade && CanShowTooltip)
            ShowUpgradeTooltip();
        else if (activeTooltip is UpgradeCityBuildingTooltip outdated)
            // When it has faded out, ShowNextTooltip chooses another one.
            outdated.Close();
        else
            base.UpdateTooltips();
    }

    void ShowUpgradeTooltip()
    {
        var tooltip = activeTooltip as UpgradeCityBuildingTooltip;
        if (tooltip == null)
        {
            // The icon shows what the building increases.
            tooltip = AddActiveTooltip(new UpgradeCityBuildingTooltip(slotData.IsInfrastructure ? "prosperity" : "population"));
            tooltip.Show(this).Forget();
        }
        tooltip.SetLocked(Missing is not null);
    }
}
