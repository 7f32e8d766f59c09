using Corvane.Gui;
using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Shell;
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
        await ScreenController.Instance.CloseAllScreens();
        if (MainScreen.Instance?.EventList.Elements<EventIconView>().FirstOrDefault(icon => icon.Mediator?.Config is ExpeditionEventData) is { } icon)
            await TutorialSystem.Start(() => PointAt(icon));
    }

    static async Task PointAt(EventIconView icon) => await TutorialSteps.ForceClickUI(icon, pivot: Pivot.middleTop, animate: false);
}
