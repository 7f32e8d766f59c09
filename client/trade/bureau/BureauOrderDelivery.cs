using Corvane.Gui.Shell;

namespace Corvane.Gui.Trade;

/// <summary>Completes an order on the <see cref="BureauOrderScreen"/>. The player sees how it changes the plan, the counters and the progress bar.</summary>
sealed class BureauOrderDelivery(BureauOrderScreen screen, BureauOrderCard card, BureauOrderScenery scenery)
{
    /// <summary>The pauses before the progress bar fills up, while the awards are already flying, and before the next order appears, in seconds.</summary>
    const float BeforeProgress = .5f, AfterProgress = .5f;

    /// <summary>Completes the order. The player must have the required items. Afterwards, the screen can show the next order.</summary>
    public async Task Complete(ArchitectureBureau.Order order)
    {
        ItemStack[] awards = [.. order.AwardWithPerks];
        order.required.PlaySpendResources();
        DropSystem.Fly(order.required, card.RequiredList.Rect.ScreenAt(.5f, .5f), scenery.Plan.Rect.ScreenAt(.5f, .5f), screen);
        var response = await new ArchitectureBureau.CompleteOrder();
        card.HideOrder();
        DropAwards(awards);
        await ShowProgress(response.chestReward);
        // Rewards that are still visible would cover the button for the next order.
        DropSystem.FinishFlights().Forget();
    }

    void DropAwards(ItemStack[] awards)
    {
        DropSystem.Drop(awards.Where(stack => stack.stackType != StackType.Experience), card.AwardsPosition, screen);
        // RewardFlight puts experience behind everything else on its canvas. On the screen itself, it would be hidden.
        DropSystem.Drop(awards.Where(stack => stack.stackType == StackType.Experience), card.AwardsPosition, TooltipOverlayCanvas.Instance, skipWaiting: true);
    }

    /// <summary>Fills the progress bar up to the next order. The last order of a series brings a chest, which opens automatically.</summary>
    async Task ShowProgress(ItemStack[]? chestReward)
    {
        // The wallet already contains the contents of the chest, but the counters leave them out until the player has taken them.
        using var chest = chestReward is { Length: > 0 } ? new FakeStack(chestReward).Fly() : null;
        await Wait.RealSeconds(BeforeProgress);
        int completed = ArchitectureBureau.InstanceReadonly.completed;
        await screen.ProgressView.PlayBarAnim(completed - 1, completed, chest);
        // After a chest, the player has already had time to see the bar.
        if (chest == null)
            await Wait.RealSeconds(AfterProgress);
    }
}
