using Corvane.Gui.Town;
using Corvane.Gui.Trade;
using Corvane.Modules;
using Corvane.Story;

namespace Corvane.Town;

// What stands over it.
public partial class CityBuildingBehaviour
{
    Timer? _orderTimer;

    public override void UpdateTooltips()
    {
        UpdateActiveTooltip();
        UpdateSigns();
    }

    /// <summary>Of somebody who lives there.</summary>
    public Order? GetOrder() => Array.Find(Orderboard.InstanceReadonly.orders, order => order?.character?.building == sceneId);

    protected override void OnActiveTooltipClosed()
    {
        base.OnActiveTooltipClosed();
        ShowVisitors();
    }

    void UpdateActiveTooltip()
    {
        if (!canUpgrade)
            base.UpdateTooltips();
        else if (upgradeInProgress)
        {
            if (profileSlot.stepTime.Passed)
                buildTooltip.Alive()?.CheckCost();
        }
        else if (clientLevel < 1)
        {
            ShowBuildTooltip();
            buildTooltip.Alive()?.UpdateState();
            TryGenerateQuest();
        }
        else if (CanUpgrade && CanShowTooltip)
        {
            ShowUpgradeTooltip();
            TryGenerateQuest();
        }
        else if (activeTooltip is UpgradeCityBuildingTooltip old)
            old.Close();
        else
            base.UpdateTooltips();
    }

    /// <summary>As soon as nothing else stands over it, one sees who wants something there.</summary>
    void ShowVisitors()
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
        if (activeTooltip is not UpgradeCityBuildingTooltip tooltip)
        {
            SetActiveTooltip(tooltip = AddTooltip(new UpgradeCityBuildingTooltip(slotData.IsInfrastructure ? "prosperity" : "population")));
            tooltip.Show(this).Forget();
        }
        tooltip.SetLocked(Missing is not null);
    }

    /// <summary>Who lives in a finished building and wants something is seen over it.</summary>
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
        Timer.SetTimeout(ref _orderTimer, UpdateOrderTooltip, order?.activeTime);
        (activeTooltip as OrderEntityTooltip)?.Close();
    }

    void ShowOrderTooltip(Order order)
    {
        if (activeTooltip is OrderEntityTooltip tooltip)
        {
            tooltip.UpdateOrder(order);
            return;
        }
        SetActiveTooltip(tooltip = AddTooltip(new OrderEntityTooltip()));
        tooltip.Show(this, order).Forget();
    }
}
