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

    /// <summary>The time at which the current construction step or first product is finished. <see cref="Timestamp.Null"/> if no work is in progress.</summary>
    Timestamp FinishTime => Node.Progress?.finishTime ?? Timestamp.Null;

    public override async Task OnTap(ExpeditionEntityBehaviour entity)
    {
        if (!FinishTime.IsNull && FinishTime.Passed)
            await Node.Collect(entity);
        else if (Node.Node.skin == NeedResourcesSkin.CraftScreen)
            await ShowScreen(entity);
        else if (FinishTime.IsNull)
            await AskForResources(entity);
        else if (entity is ExpeditionBuildingBehaviour building)
            building.ShowSpeedupTooltip(FinishTime, Node.CurrentStep.duration);
    }

    /// <summary>Finishes the current construction step or product immediately, for diamonds. Returns false if the player doesn't pay.</summary>
    public async Task<bool> Speedup(ExpeditionEntityBehaviour entity)
    {
        if (FinishTime.IsNull)
            return false;
        var rewards = await Node.Speedup(entity, SharedUtils.GetSpeedupCashCost(FinishTime, SpeedupType.Expedition));
        return rewards != null;
    }

    async Task ShowScreen(ExpeditionEntityBehaviour entity)
    {
        using var locked = ScreenController.LockScreen();
        await ScreenController.Screen<ExpeditionFactoryScreen>().Show(new ExpeditionFactoryScreen.Data(entity, Node));
    }

    async Task AskForResources(ExpeditionEntityBehaviour entity)
    {
        var popup = new NeedResourcesPopup.PopupData(
            Node.CurrentStep.resources, LocationType.Expedition, Node.Node.caption, FinishConstructionTip, FinishConstructionButton);
        bool wantsToPay = await ScreenController.Screen<NeedResourcesPopup>().Show(popup).WaitForResult<NeedResourcesPopup, bool>();
        if (wantsToPay)
            await Node.Pay(entity);
    }
}
