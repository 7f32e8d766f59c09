using Corvane.Gui;
using Corvane.Gui.Games;
using Corvane.Gui.Spending;

namespace Corvane.Games;

/// <summary>Handles clicks on construction sites and workshops: collects what is finished, asks for resources or opens the workshop's screen.</summary>
public sealed class ENodeNeedResourcesEntityState : ENodeEntityState
{
    static readonly Lkey FinishConstructionTip = new("Expedition.FinishConstructionTip", "You'll need:");
    static readonly Lkey FinishConstructionButton = new("Expedition.FinishConstructionButton", "Do it");

    public new ENodeNeedResourcesBehaviour Node => (ENodeNeedResourcesBehaviour)base.Node;

    /// <summary>Whether the building is a workshop, which has a screen of its own.</summary>
    bool IsWorkshop => Node.Node.skin == NeedResourcesSkin.CraftScreen;

    public override async Task OnTap(ExpeditionEntityBehaviour entity)
    {
        // Without a finish time, no work is in progress.
        if (Node.Progress is not { finishTime: { IsNull: false } finishTime })
            await ShowScreen(entity);
        else if (finishTime.Passed)
            await Node.CompleteNode(entity, ENodeNeedResourcesBehaviour.NoSpeedup, needFinishTimer: true);
        else if (IsWorkshop)
            await ShowScreen(entity);
        else if (entity is ExpeditionBuildingBehaviour building)
            building.ShowSpeedupTooltip(finishTime, Node.CurrentStep.duration);
    }

    /// <summary>Finishes the current construction step or product immediately, for diamonds.</summary>
    public async Task Speedup(ExpeditionEntityBehaviour entity)
    {
        if (Node.Progress is { finishTime: var finishTime })
            await Node.CompleteNode(entity, SharedUtils.GetSpeedupCashCost(finishTime, SpeedupType.Expedition), needFinishTimer: true);
    }

    async Task ShowScreen(ExpeditionEntityBehaviour entity)
    {
        using var locked = entity.Lock();
        if (IsWorkshop)
        {
            using (ScreenController.LockScreen())
                await ScreenController.Screen<ExpeditionFactoryScreen>().Show(new ExpeditionFactoryScreen.Data(entity, Node));
            return;
        }
        var popup = new NeedResourcesPopup.PopupData(
            Node.CurrentStep.resources, LocationType.Expedition, Node.Node.caption, FinishConstructionTip, FinishConstructionButton);
        if (await ScreenController.Screen<NeedResourcesPopup>().Show(popup).WaitForResult<NeedResourcesPopup, bool>())
            await Node.CompleteNode(entity, ENodeNeedResourcesBehaviour.NoSpeedup, needFinishTimer: false);
    }
}
