using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Games;

// The tooltip above the building. It shows the work in progress and, after a click, the price for finishing it immediately.
public sealed partial class ExpeditionBuildingBehaviour
{
    /// <summary>The tooltip that shows the needed resources, the remaining time or the finished products. Null if there is nothing to show.</summary>
    EntityTooltip? _activeTooltip;

    Timer? _updateTooltipTimer;

    protected override bool HasInteractionTooltip => true;

    /// <summary>Shows a tooltip with the remaining time of the current work and the price for finishing it immediately.</summary>
    public void ShowSpeedupTooltip(Timestamp finishTime, Duration duration)
    {
        if (NodeEntityState is not ENodeNeedResourcesEntityState state)
            return;
        CloseActiveTooltip();
        var tooltip = SpeedupTooltip.Show(this, 0, "hammer", Data.caption,
            () => finishTime.Passed ? null : (finishTime, duration),
            new NodeSpeedup(this, state, finishTime));
        _activeTooltip = tooltip;
        // Shows the building's usual tooltip again.
        tooltip.OnClosed += () =>
        {
            if (_activeTooltip != tooltip)
                return;
            _activeTooltip = null;
            UpdateTooltips();
        };
    }

    protected override Task ShowInteractionTooltip()
    {
        UpdateTooltips();
        return Task.CompletedTask;
    }

    /// <summary>Shows the tooltip that suits the current work: finished products, the time left, or the missing resources.</summary>
    /// <remarks>A building under clouds has none, and neither has a workshop without finished products: its own screen shows its work.</remarks>
    void UpdateTooltips()
    {
        _updateTooltipTimer?.Stop();
        if (!Spawned || !IsDiscovered || NodeProgress is not ENodeNeedResourcesBehaviour work)
        {
            CloseActiveTooltip();
            return;
        }
        var next = work.NextFinish;
        int ready = work.GetReadySlotsCount();
        if (!next.IsNull)
            _updateTooltipTimer = Timer.SetTimeout(UpdateTooltips, next);
        if (ready > 0)
            ShowTooltip<ExpeditionFactoryEntityTooltip>().SetData(work.GetRewardsStack(), ready);
        else if (work.Node.logic == NeedResourcesLogic.Craft)
            CloseActiveTooltip();
        else if (!next.IsNull)
            ShowTooltip<ExpeditionBuildTooltip>().SetData(next, work.CurrentStep.duration);
        else
            ShowTooltip<ExpeditionBuildTooltip>().SetData(work.CurrentStep.resources);
    }

    T ShowTooltip<T>() where T : EntityTooltip, new()
    {
        if (_activeTooltip.Alive() is T { Shown: true } shown)
            return shown;
        CloseActiveTooltip();
        var tooltip = ui.AddUI(new T(), 0);
        tooltip.Show(this).Forget();
        _activeTooltip = tooltip;
        return tooltip;
    }

    void CloseActiveTooltip() => Utils.Take(ref _activeTooltip).Alive()?.Close();

    /// <summary>Allows the speed-up tooltip to finish the building's current work.</summary>
    sealed class NodeSpeedup(ExpeditionBuildingBehaviour building, ENodeNeedResourcesEntityState state, Timestamp finishTime) : ISpeedable
    {
        public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(finishTime, SpeedupType.Expedition);

        public async Task<bool> DoSpeedup()
        {
            await state.Speedup(building);
            // If the player has paid, the node has gone on to its next step, which ends at another time.
            return (state.Node as ENodeNeedResourcesBehaviour)?.Progress?.finishTime != finishTime;
        }
    }
}
