using Corvane.Gui.Shell;
using Corvane.Spending;
using Corvane.Streets;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Trade;

/// <summary>Completes the selected order of the board, then closes the screen, so that the player sees the scooter that delivers it, and the rewards.</summary>
sealed class OrderDelivery(OrderBoardScreen screen, OrderSelection selection)
{
    /// <summary>The minimum time for which the customer's thanks are visible, in seconds.</summary>
    const float ThanksTime = .9f;

    /// <summary>Whether an order is being completed. Its details must then stay visible until the screen has closed.</summary>
    public bool IsRunning { get; private set; }

    static Orderboard Board => Orderboard.InstanceReadonly;

    /// <summary>Completes the selected order. If items are missing, the player can buy them first.</summary>
    public async Task Collect()
    {
        if (screen.Locked || selection.Order is not { } order || !Board.collectTime.Passed)
            return;
        using var busy = screen.Lock();
        var rewards = OrderDetailsView.GetRewards(order);
        // While the player buys missing items, the order can change.
        bool isReady = await UserGlobal.EnsureEnough(order.required, LocationType.Orderboard)
            && await UserGlobal.EnsureEnoughStorageSpace(rewards, LocationType.Orderboard)
            && selection.Order?.i == order.i && Board.collectTime.Passed;
        if (!isReady)
            return;
        IsRunning = true;
        try
        {
            await Complete(order);
        }
        finally
        {
            IsRunning = false;
            // If the request has failed, the screen is still open. It must no longer show the customer's thanks.
            if (screen.active)
                screen.ShowDetails();
        }
        // The quest begins with a scenario, which mustn't interrupt the tutorial about the first order, or a new level. Later orders try again.
        if (Board.completed > 1 && !Inventory.InstanceReadonly.AvailableLevelUp)
            GameSceneFarmDog.Get()?.TryStartDogQuest();
    }

    /// <summary>Sends the request while the player sees the customer's thanks. Then closes the screen, and lets the rewards fly to their counters.</summary>
    async Task Complete(Order order)
    {
        ShowThanks(order);
        // The scooter starts before the request, because the request can change the time in which it must return.
        if (order.character is { } customer && GameScenePlayerCity.Get()?.GetSlot(customer.building) is { } house)
            GameSceneDelivery.Get()?.DeliverTo(house, Timestamp.Now + Board.cooldown, screen.ForceFullPathDelivery).Forget();
        var response = await new Orderboard.CollectOrderRequest { orderId = selection.orderId, required = order.required };
        using var flying = new FakeStack([.. response.rewards ?? []]).Fly();
        await Wait.RealSeconds(MathF.Max(ThanksTime, DropSystem.GetDropTime(order.required.Length)));
        await ScreenController.Instance.PopScreen(screen);
        // If the game has restarted in the meantime, its counters already include the rewards.
        if (!screen.IsDestroyed)
            DropSystem.Drop(response.rewards ?? [], WorldController.Instance!.CameraController.WorldFocus);
    }

    void ShowThanks(Order order)
    {
        order.required.PlaySpendResources();
        SoundConfig.C.orderboardApplyOrderEvent.PlayOnceInUI();
        screen.Details.ShowThanks();
        var note = screen.GetAllOrders.ElementAt(selection.orderId);
        DropSystem.Fly(order.required, note.Rect.ScreenAt(.5f, .5f), screen.CollectButton.Rect.ScreenAt(.8f, .5f), screen);
    }
}
