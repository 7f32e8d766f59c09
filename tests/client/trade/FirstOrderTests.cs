using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the first order that a new player delivers.</summary>
public sealed class FirstOrderTests : GameTests
{
    static OrderBoardScreen Board => (OrderBoardScreen)Top;

    [Fact]
    public void CompletedOrderGivesTheNextLevel()
    {
        // The player lacks so little experience that one order is enough for the next level.
        Game.RestartLater(Duration.Zero, wallet => wallet.experience = 29);
        int money = Inventory.InstanceReadonly.money;
        DeliverOrder();
        // The counter includes the reward only after it has arrived.
        Assert.Equal(money, FakeInventory.Money);

        var levelUp = WaitFor<LevelUpScreen>();
        Assert.Equal(2, Inventory.InstanceReadonly.level);
        money = FakeInventory.Money;
        // The first click opens the gift, and the second one collects it.
        ClickAndWait(levelUp.ContinueButton.Rect);
        Assert.Same(levelUp, Top);
        App.Click(levelUp.ContinueButton.Rect);
        App.Advance(4);
        Assert.IsType<MainScreen>(Top);
        Assert.True(FakeInventory.Money > money);
        Assert.Equal(Inventory.InstanceReadonly.money, FakeInventory.Money);
        Assert.Equal(Inventory.InstanceReadonly.cash, FakeInventory.Cash);
    }

    [Fact]
    public void NextOrderWaitsUntilTheScooterIsBack()
    {
        DeliverOrder();
        // The board closes after a delivery.
        WaitFor<MainScreen>();
        App.Await(ScreenController.Screen<OrderBoardScreen>().Show());
        App.Advance(1);
        Assert.False(Board.CollectButton.Interactable);
        Game.GoTo(Orderboard.InstanceReadonly.collectTime);
        App.Advance(2);
        Assert.True(Board.CollectButton.Interactable);
    }

    /// <summary>Clicks the sign above the order board, and delivers the first order for which the player has everything.</summary>
    void DeliverOrder()
    {
        var building = WorldController.Instance!.Home!.PlayerCity.GetSlot<OrderboardEntityBehaviour>()!;
        ClickAndWait(building.ui.GetEntityTooltip<OrderboardTooltip>()!.Object.GetBelow<Pin>()!.Rect);
        var order = Orderboard.InstanceReadonly.orders.First(order => order!.CanComplete)!;
        StartedGame.Exchange(() =>
        {
            App.Click(Board.CollectButton.Rect);
            App.Advance(.3f);
        }, price: order.required, reward: order.AwardWithPerks);
    }
}
