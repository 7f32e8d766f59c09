using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the order board, where the player delivers or removes orders.</summary>
public sealed class OrderTests : GameTests
{
    static Orderboard Module => Orderboard.InstanceReadonly;

    /// <summary>At high player levels, an order can need four different items.</summary>
    [Fact]
    public void FourItemsFitOntoAnOrder()
    {
        var order = Module.orders[0]!;
        order.required = [.. GameData.All<ItemData>().Take(4).Select(item => ItemStack.Item(item, 2))];
        App.Await(ScreenController.Screen<OrderBoardScreen>().Show(order));
        var board = WaitFor<OrderBoardScreen>();

        var note = board.GetAllOrders.First();
        Assert.All(note.Object.AllBelow<Image>().ToArray(), picture => AssertIsWithinWidth(note.Rect, picture.Rect));
        var tiles = board.Details.Object.AllBelow<NeedItemStackFull>().ToArray();
        Assert.Equal(4, tiles.Length);
        Assert.All(tiles, tile => AssertIsWithinWidth(board.Details.Rect, tile.Rect));
    }

    /// <summary>Each purchase, sale and harvest changes the inventory. The board must create only those orders again whose appearance has changed.</summary>
    [Fact]
    public void InventoryChangeKeepsTheOtherOrdersOnTheBoard()
    {
        var board = OpenBoard();
        OrderItemView[] before = [.. board.GetAllOrders];
        Give(ItemStack.Money(5));
        App.Frames(2);
        Assert.Equal(before, board.GetAllOrders);

        // The player now has enough items for the first order, so that order looks different.
        Give(Module.orders[0]!.required);
        App.Frames(2);
        Assert.NotSame(before[0], board.GetAllOrders.First());
        Assert.Same(before[^1], board.GetAllOrders.Last());
    }

    /// <summary>After the first click, the board selects another order automatically. The second one removes an order only if the player chose it.</summary>
    /// <param name="choosesNext">Whether the player selects an order between the clicks.</param>
    /// <param name="removed">The number of orders that are removed.</param>
    [Theory]
    [InlineData(false, 1), InlineData(true, 2)]
    public void DoubleClickRemovesOnlyOneOrder(bool choosesNext, int removed)
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        var board = OpenBoard();
        int orders = CountOrders();
        var bin = App.Center(board.DeleteButton.Rect);
        // The second click follows .35 seconds after the first one.
        App.Click(bin);
        App.Advance(.15f);
        if (choosesNext)
            App.Click(App.Center(board.GetAllOrders.Last(note => note.Order is { IsCooldown: false }).Rect));
        App.Advance(.2f);
        App.Click(bin);
        App.Advance(1);
        Assert.Equal(orders - removed, CountOrders());

        static int CountOrders() => Module.orders.Count(order => order is { IsCooldown: false });
    }

    [Fact]
    public void NextOrderAppearsOnTheOpenBoardAfterTheWait()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        var board = OpenBoard();
        var next = RemoveOrder(board);
        Game.GoTo(next.activeTime);
        App.Advance(1.5f);
        Assert.Null(FindSpeedupButton(board));
        // The new order works like any other, so the player can remove it, too.
        RemoveOrder(board);
    }

    [Fact]
    public void NextOrderAppearsOnTheOpenBoardForDiamonds()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        var board = OpenBoard();
        var next = RemoveOrder(board);
        StartedGame.Exchange(
            () => App.Click(FindSpeedupButton(board)!.Rect), price: [ItemStack.Cash(SharedUtils.GetSpeedupCashCost(next.activeTime))], reward: []);
        App.Advance(1.5f);
        Assert.Null(FindSpeedupButton(board));
    }

    [Fact]
    public void RewardsOfAnOrderDontFlyAgainAfterARestart()
    {
        Give(Module.orders[0]!.required);
        App.Await(ScreenController.Screen<OrderBoardScreen>().Show(Module.orders[0]!));
        App.Click(WaitFor<OrderBoardScreen>().CollectButton.Rect);
        Assert.Equal(1, Module.completed);
        App.Await(Initialization.RestartGame());
        App.Advance(2);
        Assert.False(DropSystem.Active);
    }

    OrderBoardScreen OpenBoard()
    {
        App.Await(ScreenController.Screen<OrderBoardScreen>().Show());
        return WaitFor<OrderBoardScreen>();
    }

    void Give(params ItemStack[] stacks) => App.Await(new ChangeInventory { stacks = stacks }.WaitForServerApprove());

    /// <summary>Removes the third order on the board.</summary>
    /// <returns>The order that takes its place. The player must wait for it, or pay.</returns>
    Order RemoveOrder(OrderBoardScreen board)
    {
        App.Click(board.GetAllOrders.ElementAt(2).Rect);
        ClickAndWait(board.DeleteButton.Rect);
        var next = Module.orders[2]!;
        Assert.True(next.IsCooldown);
        return next;
    }

    /// <summary>Returns the button on the third order for which the player pays diamonds. Only orders for which the player must wait have one.</summary>
    static BlockButton? FindSpeedupButton(OrderBoardScreen board) => board.GetAllOrders.ElementAt(2).Object.GetBelow<BlockButton>();

    static void AssertIsWithinWidth(UIRect paper, UIRect thing)
    {
        float left = paper.ScreenAt(0, .5f).X, right = paper.ScreenAt(1, .5f).X;
        Assert.InRange(thing.ScreenAt(0, .5f).X, left, right);
        Assert.InRange(thing.ScreenAt(1, .5f).X, left, right);
    }
}
