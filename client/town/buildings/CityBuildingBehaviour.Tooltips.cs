using Corvane.Gui.Town;
using Corvane.Story;

namespace Corvane.Town;

// The tooltips above the building, which show what the player can do there:
// - An empty lot and a construction site have the buildTooltip. It is hidden while there is an activeTooltip.
// - The activeTooltip is about the building's next level, a resident's order, a quest or a skin. When it has closed, the next one takes its place.
// - Special buildings also have signs, which are in another part. Most signs are hidden while there is an activeTooltip.
public partial class CityBuildingBehaviour
{
    /// <summary>Whether construction signs may appear. False if the next level requires more prosperity than is possible at the player's level.</summary>
    public virtual bool CanShowTooltip =>
        Missing is not { } missing || (missing.GetRequirementByType(Requirement.Type.Prosperity)?.value ?? 0) <= ItemsMap.Instance.CurrentMaxProsperity;

    /// <summary>Whether a tooltip offers the next level. On an empty lot, that is always so. For a building, the player's level must be high enough.</summary>
    bool IsNextLevelOffered => isBuilt ? CanUpgrade && CanShowTooltip : canUpgrade;

    /// <summary>Shows or updates the tooltip for the next level. If there is nothing to build now, shows the tooltips that all lots have.</summary>
    public override void UpdateTooltips()
    {
        if (upgradeInProgress)
            buildTooltip.Alive()?.UpdateState();
        else if (IsNextLevelOffered)
            ShowOffer();
        else if (activeTooltip is UpgradeCityBuildingTooltip outdated)
            // For example, the barn's storage was enlarged. When the tooltip has closed, this method is called again.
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

    /// <summary>Shows or updates the tooltip for the next level. If the level needs a quest, also requests that.</summary>
    void ShowOffer()
    {
        if (isBuilt)
            ShowUpgradeTooltip();
        else
            ShowBuildTooltip();
        GenerateQuest().Forget();
    }

    /// <summary>Shows the tooltip of an empty lot or a construction site, or updates it if it is already there.</summary>
    void ShowBuildTooltip()
    {
        if (buildTooltip.Alive() is { } current)
            current.UpdateState();
        else if (CanShowTooltip)
            ShowBuildTooltip(profileSlot.stepTime, profileSlot.buildDuration, levelData.finishCost, onComplete: UpdateFromProfileSync).Forget();
    }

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
