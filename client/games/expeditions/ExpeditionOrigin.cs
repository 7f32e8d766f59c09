using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Games;
using Corvane.Gui.Shell;
using Corvane.Spending;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>What is found on journeys: the map shows where while the player is there, and from home an arrow points at the way.</summary>
public sealed class ExpeditionOrigin : Origin
{
    public ExpeditionOrigin() => Gives = stack => stack.stackType is StackType.ExpeditionItem or StackType.ExpeditionCommonItem;

    public override async Task Show(ItemStack stack, bool needTap)
    {
        if (WorldController.Instance is not { IsAtHome: true })
        {
            await (ExpeditionPlayerMap.Get()?.ShowItemSources(stack) ?? Task.CompletedTask);
            return;
        }
        await ScreenController.LeaveFor(() => FindWay(stack) is { } way ? TutorialSystem.Start(() => PointAt(way)) : Task.CompletedTask);
    }

    /// <summary>What an expedition without an event yields is found on its own way.</summary>
    static SceneObject? FindWay(ItemStack stack)
    {
        if (MainScreen.Instance is not { } main)
            return null;
        if (stack.expeditionItemNode?.owner.accessibility == ObjectAccessibility.AutoStart)
            return main.Object.GetBelow<JourneyButton>()?.Target;
        return main.EventList.Elements<EventIconView>().FirstOrDefault(icon => icon.Mediator?.Config is ExpeditionEventData)?.Object;
    }

    static async Task PointAt(SceneObject icon) => await TutorialSteps.ForceClickUI(icon, pivot: Pivot.middleTop, animate: false);
}
