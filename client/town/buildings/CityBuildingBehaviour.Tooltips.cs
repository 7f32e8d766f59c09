using Corvane.Gui.Town;
using Corvane.Story;

namespace Corvane.Town;

// The tooltips above the building, which show what the player can do there:
// - An empty lot and a construction site have the buildTooltip. It is hidden while there is an activeTooltip.
// - The activeTooltip. When it has closed, the first of these takes its place: a resident's order, the next level, a skin or its reward, a quest.
// - Special buildings also have signs, which are in another part. Most signs are hidden while there is an activeTooltip.
public partial class CityBuildingBehaviour
{
    /// <summary>Whether construction signs may appear. False if the next level requires more prosperity than is possible at the player's level.</summary>
    public virtual bool CanShowTooltip =>
        Missing is not { } missing || (missing.GetRequirementByType(Requirement.Type.Prosperity)?.value ?? 0) <= ItemsMap.Instance.CurrentMaxProsperity;

    /// <summary>Shows or updates the tooltip for the next level. If there is nothing to build now, shows the tooltips that all lots have.</summary>
    public override void UpdateTooltips()
    {
        // canUpgrade means that there is a next level, CanUpgrade that the player's level is high enough for it.
        if (upgradeInProgress)
            buildTooltip.Alive()?.UpdateState();
        else if (canUpgrade && !isBuilt)
        {
            ShowBuildTooltip();
            GenerateQuest().Forget();
        }
        else if (CanUpgrade && CanShowTooltip)
            ShowUpgradeTooltip();
        else if (activeTooltip is UpgradeCityBuildingTooltip outdated)
            // When it has closed, this method is called again.
            outdated.Close();
        else
            base.UpdateTooltips();
        UpdateSigns();
    }

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        if (!isBuilt || upgradeInProgress)
            ShowBuildTooltip();
        OwnWhileSpawned(PlayerCity.Follow(UpdateTooltips));
        OwnWhileSpawned(EventManager.Instance.AddHandler<TutorialSystem.Changed>(_ => UpdateSigns()));
        FollowOrders();
        FollowQuests();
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
        ShowAvailableQuest();
    }

    /// <summary>Shows the tooltip of an empty lot or a construction site, or updates it if it is already there.</summary>
    void ShowBuildTooltip()
    {
        if (buildTooltip.Alive() is { } current)
            current.UpdateState();
        else if (CanShowTooltip)
            ShowBuildTooltip(profileSlot.stepTime, profileSlot.buildDuration, levelData.finishCost, onComplete: UpdateFromProfileSync).Forget();
    }

    /// <summary>Offers the next level of an existing building, and requests the quest that it may need.</summary>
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
        GenerateQuest().Forget();
    }
}
