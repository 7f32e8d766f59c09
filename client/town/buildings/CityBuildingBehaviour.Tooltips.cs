using Corvane.Gui.Town;
using Corvane.Story;

namespace Corvane.Town;

// The tooltips above the building, which show what the player can do there:
// - An empty lot and a construction site have the buildTooltip. It is hidden while there is an activeTooltip.
// - The activeTooltip is about the building's next level, a resident's order, a quest or a skin. When it has closed, the next one takes its place.
// - Special buildings also have signs, which are in another part. Most signs are hidden while there is an activeTooltip.
public partial class CityBuildingBehaviour
{
    /// <summary>Shows or updates the tooltip for the next level. If there is nothing to build now, shows the tooltips that all lots have.</summary>
    /// <remarks>If the next level needs a quest, also requests that.</remarks>
    public override void UpdateTooltips()
    {
        // canUpgrade only means that the building has another level, CanUpgrade also that the player's level is high enough for it.
        if (upgradeInProgress)
            buildTooltip.Alive()?.UpdateState();
        else if (canUpgrade && !isBuilt)
        {
            ShowBuildTooltip();
            GenerateQuest().Forget();
        }
        else if (CanUpgrade && CanShowTooltip)
        {
            ShowUpgradeTooltip();
            GenerateQuest().Forget();
        }
        else if (activeTooltip is UpgradeCityBuildingTooltip outdated)
            // For example, the barn's storage was enlarged. When the tooltip has closed, this method is called again.
            outdated.Close();
        else
            base.UpdateTooltips();
        UpdateSigns();
    }

    /// <summary>Shows the next tooltip. The base class calls <see cref="UpdateTooltips"/>, which doesn't include orders and quests.</summary>
    protected override void OnActiveTooltipClosed()
    {
        base.OnActiveTooltipClosed();
        ShowOrderOrQuest();
    }

    /// <summary>Shows the tooltip of a resident's order, which replaces any other. That of a quest appears only if the building has no tooltip.</summary>
    void ShowOrderOrQuest()
    {
        UpdateOrderTooltip();
        TryShowQuestTooltip(QuestSystem.GetAvailableQuest(this)).Forget();
    }

    /// <summary>Shows the tooltip of an empty lot or a construction site, or updates it if it is already there.</summary>
    void ShowBuildTooltip()
    {
        if (buildTooltip.Alive() is { } current)
            current.UpdateState();
        else if (CanShowTooltip)
            ShowBuildTooltip(profileSlot.stepTime, profileSlot.buildDuration, levelData.finishCost, onComplete: UpdateFromProfileSync).Forget();
    }

    /// <summary>Shows the tooltip that offers the next level, or updates it if it is already there.</summary>
    void ShowUpgradeTooltip()
    {
        var tooltip = activeTooltip as UpgradeCityBuildingTooltip;
        if (tooltip == null)
        {
            // The icon shows what the building increases.
            tooltip = AddTooltip(new UpgradeCityBuildingTooltip(slotData.IsInfrastructure ? "prosperity" : "population"));
            SetActiveTooltip(tooltip);
            tooltip.Show(this).Forget();
        }
        tooltip.SetLocked(Missing is not null);
    }
}
