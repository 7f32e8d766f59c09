using Corvane.Gui.Town;
using Corvane.Gui.Trade;
using Corvane.Story;

namespace Corvane.Town;

// Tooltips above the building: what the player can build there, orders of residents, and quests. There is only one at a time.
// Special buildings also have signs, which are in another part. Most of them are hidden while there is a tooltip.
public partial class CityBuildingBehaviour
{
    /// <summary>The timer that shows the next order of a resident when its waiting time is over.</summary>
    Timer? _orderTimer;

    /// <summary>Whether the player's level is high enough for the next level, and signs for it may appear.</summary>
    bool CanOfferUpgrade => CanUpgrade && CanShowTooltip;

    public override void UpdateTooltips()
    {
        UpdateActiveTooltip();
        UpdateSigns();
    }

    /// <summary>Returns the order of a character who lives in the building, or null.</summary>
    public Order? GetOrder() => Array.Find(Orderboard.InstanceReadonly.orders, order => order?.character?.building == sceneId);

    protected override void OnActiveTooltipClosed()
    {
        base.OnActiveTooltipClosed();
        ShowOrderOrQuest();
    }

    /// <summary>Shows the sign for the building's next level, or the tooltips that all lots have if there is nothing to build.</summary>
    void UpdateActiveTooltip()
    {
        bool hasNextLevel = canUpgrade;
        if (upgradeInProgress)
        {
            // The sign counts down automatically. After that, it shows whether the player has the items for finishing the building.
            if (CanFinishBuild)
                buildTooltip.Alive()?.CheckCost();
        }
        else if (hasNextLevel && !isBuilt)
        {
            // An empty lot.
            ShowBuildTooltip();
            buildTooltip.Alive()?.UpdateState();
            TryGenerateQuest();
        }
        else if (CanOfferUpgrade)
        {
            ShowUpgradeTooltip();
            TryGenerateQuest();
        }
        else if (hasNextLevel && activeTooltip is UpgradeCityBuildingTooltip outdated)
            // The building was upgraded, and its next level requires more. This calls OnActiveTooltipClosed, and so this method again.
            outdated.Close();
        else
            base.UpdateTooltips();
    }

    /// <summary>Shows the sign of a resident's order, or of a quest that the player can start at the building.</summary>
    void ShowOrderOrQuest()
    {
        UpdateOrderTooltip();
        TryShowQuestTooltip(QuestSystem.GetAvailableQuest(this)).Forget();
    }

    void ShowBuildTooltip()
    {
        if (buildTooltip.Alive() == null && CanShowTooltip)
            ShowBuildTooltip(profileSlot.stepTime, profileSlot.buildDuration, levelData.finishCost, UpdateFromProfileSync).Forget();
    }

    void ShowUpgradeTooltip()
    {
        var tooltip = activeTooltip as UpgradeCityBuildingTooltip;
        if (tooltip == null)
        {
            tooltip = AddTooltip(new UpgradeCityBuildingTooltip(slotData.IsInfrastructure ? "prosperity" : "population"));
            SetActiveTooltip(tooltip);
            tooltip.Show(this).Forget();
        }
        tooltip.SetLocked(Missing is not null);
    }

    /// <summary>Shows or removes the sign of a resident's order. Only buildings at their last level have one.</summary>
    void UpdateOrderTooltip()
    {
        if (clientLevel < 1 || canUpgrade)
            return;
        var order = GetOrder();
        if (order is { IsCooldown: false })
        {
            ShowOrderTooltip(order);
            return;
        }
        // Without an order, this only stops the timer.
        Timer.SetTimeout(ref _orderTimer, UpdateOrderTooltip, order?.activeTime);
        // This calls OnActiveTooltipClosed, and so this method again.
        (activeTooltip as OrderEntityTooltip)?.Close();
    }

    void ShowOrderTooltip(Order order)
    {
        if (activeTooltip is OrderEntityTooltip current)
        {
            current.UpdateOrder(order);
            return;
        }
        var tooltip = AddTooltip(new OrderEntityTooltip());
        SetActiveTooltip(tooltip);
        tooltip.Show(this, order).Forget();
    }
}
