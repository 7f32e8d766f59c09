using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Games;

/// <summary>The tooltip above a building on an expedition's map. It shows the needed resources, the remaining time or the finished products.</summary>
sealed class BuildingWorkTooltip(ExpeditionBuildingBehaviour building)
{
    /// <summary>The open tooltip, whose type depends on what it shows. Null if there is nothing to show.</summary>
    EntityTooltip? _activeTooltip;

    Timer? _updateTooltipTimer;

    /// <summary>Shows the current state of the work. Closes the tooltip if there is no work, or if the building is under clouds.</summary>
    public void Update()
    {
        StopTimer();
        if (building is { Spawned: true, IsDiscovered: true, NodeProgress: ENodeNeedResourcesBehaviour work })
            Show(work);
        else
            Close();
    }

    /// <summary>Stops the updates that <see cref="Update"/> has planned. Must be called when the building disappears.</summary>
    public void StopTimer() => _updateTooltipTimer?.Stop();

    /// <summary>Shows the remaining time with a button that finishes the work for diamonds. When this closes, the usual tooltip appears again.</summary>
    public void ShowSpeedup(ENodeNeedResourcesEntityState state, Timestamp finishTime, Duration duration)
    {
        Close();
        var tooltip = SpeedupTooltip.Show(building, height: 0, "hammer", building.Data.caption,
            () => finishTime.Passed ? null : (finishTime, duration),
            new NodeSpeedup(building, state, finishTime));
        _activeTooltip = tooltip;
        tooltip.OnClosed += () =>
        {
            // Otherwise, Close has closed the tooltip, and its caller decides what to show next.
            if (_activeTooltip == tooltip)
                Update();
        };
    }

    void Show(ENodeNeedResourcesBehaviour work)
    {
        var nextFinish = work.NextFinish;
        bool isRunning = !nextFinish.IsNull;
        if (isRunning)
            _updateTooltipTimer = Timer.SetTimeout(Update, nextFinish);
        int finished = work.GetReadySlotsCount();
        if (finished > 0)
            Open<ExpeditionFactoryEntityTooltip>().SetData(work.GetRewardsStack(), finished);
        else if (work.Node.logic == NeedResourcesLogic.Craft)
            // A workshop has its own screen for everything else.
            Close();
        else if (isRunning)
            Open<ExpeditionBuildTooltip>().SetData(nextFinish, work.CurrentStep.duration);
        else
            Open<ExpeditionBuildTooltip>().SetData(work.CurrentStep.resources);
    }

    /// <summary>Returns the open tooltip if it has the given type. Otherwise, replaces it with a new one.</summary>
    T Open<T>() where T : EntityTooltip, new()
    {
        if (_activeTooltip.Alive() is T { Shown: true } open)
            return open;
        Close();
        var tooltip = building.ui.AddUI(new T(), height: 0);
        tooltip.Show(building).Forget();
        _activeTooltip = tooltip;
        return tooltip;
    }

    void Close() => Utils.Take(ref _activeTooltip).Alive()?.Close();

    sealed class NodeSpeedup(ExpeditionBuildingBehaviour building, ENodeNeedResourcesEntityState state, Timestamp finishTime) : ISpeedable
    {
        public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(finishTime, SpeedupType.Expedition);

        public Task<bool> DoSpeedup() => state.Speedup(building);
    }
}
