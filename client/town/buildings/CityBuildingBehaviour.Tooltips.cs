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
        // canUpgrade only means that the building has another level, CanUpgrade also that the player's level is high enough for it.
        if (upgradeInProgress)
            buildTooltip.Alive()?.UpdateState();
        else if (canUpgrade && !isBuilt)
        {
            ShowBuildTooltip();
            TryGenerateQuest();
        }
        else if (CanUpgrade && CanShowTooltip)
        {
            ShowUpgradeTooltip();
            TryGenerateQuest();
        }
        else if (activeTooltip is UpgradeCityBuildingTooltip outdated)
            // The sign isn't needed any more, such as the barn's after its storage was enlarged. When it has closed, this method is called again.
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

    /// <summary>Shows the sign of an empty lot or a construction site, or updates it if it is already there.</summary>
    void ShowBuildTooltip()
    {
        if (buildTooltip.Alive() is { } current)
            current.UpdateState();
        else if (CanShowTooltip)
            ShowBuildTooltip(profileSlot.stepTime, profileSlot.buildDuration, levelData.finishCost, UpdateFromProfileSync).Forget();
    }

    /// <summary>Shows the sign that offers the next level, or updates it if it is already there.</summary>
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
        // When the sign has closed, this method is called again.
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
