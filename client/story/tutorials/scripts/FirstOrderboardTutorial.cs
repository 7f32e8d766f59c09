using Corvane.Gui.Trade;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Shows that the player can select an order on the board. Starts when the player first opens the board after the first tutorials.</summary>
public static class FirstOrderboardTutorial
{
    public static bool Completed => Tutorial.InstanceReadonly.IsFinished(TutorialId.Orderboard);

    public static async Task Start() => await TutorialSystem.StartNow(TutorialId.Orderboard, Steps, when: FirstStartTutorial.Completed);

    static async Task Steps()
    {
        var screen = await TutorialHelpers.WaitForScreen<OrderBoardScreen>(active: true);
        OrderItemView[] notes = [.. screen.GetAllOrders.Where(note => note.Order is { IsCooldown: false })];
        var target = screen.GetReadyOrders.FirstOrDefault() ?? notes.FirstOrDefault() ?? throw new AbortTutorialException("No orders");
        // The board may replace its orders at any time, which ends the step. Delivering the selected order is also allowed.
        var step = TutorialSteps.FilterUIClick(pressed => pressed.GetAbove<OrderItemView>() != null || pressed.GetAbove<BlockButton>() == screen.CollectButton)
            .AllowUIObject(screen.CollectButton, addArrow: false).AddFinishCondition(() => target.IsDestroyed);
        foreach (var note in notes)
            step = step.AllowUIObject(note, addArrow: false);
        await step.AddArrow(target, Pivot.middleBottom).Track("Tap Order");
    }
}
