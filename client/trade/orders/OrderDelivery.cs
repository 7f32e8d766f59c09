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

    /// <summary>Whether the request was sent and the screen hasn't closed yet. Meanwhile, the details of the order stay visible.</summary>
    public bool IsRunning { get; private set; }

    static Orderboard Board => Orderboard.InstanceReadonly;

    /// <summary>Completes the selected order. If items are missing, the player can buy them first.</summary>
    public async Task Collect()
    {
        if (screen.Locked || selection.Order is not { } order || !Board.collectTime.Passed)
            return;
        using var busy = screen.Lock();
        var rewards = OrderDetailsView.GetRewards(order);
        if (!await UserGlobal.EnsureEnough(order.required, LocationType.Orderboard)
            || !await UserGlobal.EnsureEnoughStorageSpace(rewards, LocationType.Orderboard))
            return;
        // The order may have changed while the player was buying missing items.
        if (selection.Order?.i != order.i || !Board.collectTime.Passed)
            return;
        IsRunning = true;
        try
        {
            await Send(order);
        }
        finally
        {
            IsRunning = false;
            if (screen.active)
                screen.ShowDetails();
        }
        if (Board.completed > 1 && !Inventory.InstanceReadonly.AvailableLevelUp)
            GameSceneFarmDog.Get()?.TryStartDogQuest();
    }

    async Task Send(Order order)
    {
        order.required.PlaySpendResources();
        SoundConfig.C.orderboardApplyOrderEvent.PlayOnceInUI();
        screen.Details.ShowThanks();
        var note = screen.GetAllOrders.ElementAt(selection.orderId);
        DropSystem.Fly(order.required, note.Rect.ScreenAt(.5f, .5f), screen.CollectButton.Rect.ScreenAt(.8f, .5f), screen);
        // The scooter starts before the request, because the request can change the time in which it must return.
        if (order.character is { } receiver && GameScenePlayerCity.Get()?.GetSlot(receiver.building) is { } house)
            GameSceneDelivery.Get()?.DeliverTo(house, Timestamp.Now + Board.cooldown, screen.ForceFullPathDelivery).Forget();
        var response = await new Orderboard.CollectOrderRequest { orderId = selection.orderId, required = order.required };
        using var flying = new FakeStack([.. response.rewards ?? []]).Fly();
        await Wait.RealSeconds(MathF.Max(ThanksTime, DropSystem.GetDropTime(order.required.Length)));
        await ScreenController.Instance.PopScreen(screen);
        // If the game has restarted in the meantime, its counters already include the rewards.
        if (!screen.IsDestroyed)
            DropSystem.Drop(response.rewards ?? [], WorldController.Instance!.CameraController.WorldFocus);
    }
}
