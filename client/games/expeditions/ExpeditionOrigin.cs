using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Games;
using Corvane.Gui.Shell;
using Corvane.Spending;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Shows where items from expeditions are found. In the town, an arrow points at the button that leads to the expedition.</summary>
public sealed class ExpeditionOrigin : Origin
{
    public ExpeditionOrigin() => Gives = stack => stack.IsFromExpedition();

    public override async Task Show(ItemStack stack, bool needTap)
    {
        if (WorldController.Instance is not { IsAtHome: true })
            await (ExpeditionPlayerMap.Get()?.ShowItemSources(stack) ?? Task.CompletedTask);
        else
            await ScreenController.LeaveFor(() => FindTarget(stack) is { } target ? TutorialSystem.Start(() => PointAt(target)) : Task.CompletedTask);
    }

    /// <summary>Returns the button of the expedition where an item is found: a <see cref="JourneyButton"/> or an event's icon. Null if it is hidden.</summary>
    static SceneObject? FindTarget(ItemStack stack)
    {
        if (MainScreen.Instance is not { } main)
            return null;
        if (stack.expeditionItemNode?.owner.accessibility == ObjectAccessibility.AutoStart)
            return main.Object.GetBelow<JourneyButton>()?.Target;
        return main.EventList.Elements<EventIconView>().FirstOrDefault(icon => icon.Mediator?.Config is ExpeditionEventData)?.Object;
    }

    static async Task PointAt(SceneObject icon) => await TutorialSteps.ForceClickUI(icon, pivot: Pivot.middleTop, animate: false);
}
