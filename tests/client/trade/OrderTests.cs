using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

public sealed class OrderTests
{
    /// <summary>At high player levels, an order can need four different items.</summary>
    [Fact]
    public void FourItemsFitOntoAnOrder()
    {
        using var game = new StartedGame();
        var order = Orderboard.InstanceReadonly.orders[0]!;
        order.required = [.. GameData.All<ItemData>().Take(4).Select(item => ItemStack.Item(item, 2))];
        game.App.Await(ScreenController.Screen<OrderBoardScreen>().Show(order));
        game.App.Advance(1);
        var board = (OrderBoardScreen)ScreenController.Instance.Peek()!;

        var onNote = board.GetAllOrders.First().Object.AllBelow<Image>().ToArray();
        var onPaper = board.Details.Object.AllBelow<NeedItemStackFull>().ToArray();
        Assert.Equal(4, onPaper.Length);
        Assert.All(onNote, picture => AssertWithin(board.GetAllOrders.First().Rect, picture.Rect));
        Assert.All(onPaper, tile => AssertWithin(board.Details.Rect, tile.Rect));
    }

    /// <summary>Each purchase, sale and harvest changes the inventory. The board must create only those orders again whose appearance has changed.</summary>
    [Fact]
    public void InventoryChangeKeepsTheOtherOrdersOnTheBoard()
    {
        using var game = new StartedGame();
        game.App.Await(ScreenController.Screen<OrderBoardScreen>().Show());
        var board = (OrderBoardScreen)ScreenController.Instance.Peek()!;
        OrderItemView[] before = [.. board.GetAllOrders];
        game.App.Await(new QuestPlayer.GiveStacks { stacks = [ItemStack.Money(5)] }.WaitForServerApprove());
        game.App.Frames(2);
        Assert.Equal(before, board.GetAllOrders);

        // The player now has enough items for the first order, so that order looks different.
        game.App.Await(new QuestPlayer.GiveStacks { stacks = Orderboard.InstanceReadonly.orders[0]!.required }.WaitForServerApprove());
        game.App.Frames(2);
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
        using var game = new StartedGame();
        game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        game.App.Await(ScreenController.Screen<OrderBoardScreen>().Show());
        game.App.Advance(1);
        var board = (OrderBoardScreen)ScreenController.Instance.Peek()!;
        int orders = CountOrders();
        var bin = game.App.Center(board.DeleteButton.Rect);
        game.App.Click(bin);
        game.App.Advance(.15f);
        if (choosesNext)
            game.App.Click(game.App.Center(board.GetAllOrders.Last(note => note.Order is { IsCooldown: false }).Rect));
        game.App.Advance(.2f);
        game.App.Click(bin);
        game.App.Advance(1);
        Assert.Equal(orders - removed, CountOrders());

        static int CountOrders() => Orderboard.InstanceReadonly.orders.Count(order => order is { IsCooldown: false });
    }

    /// <summary>The player removes two orders, waits for the first of the next ones, and pays for the other.</summary>
    [Fact]
    public void NextOrdersAppearOnTheOpenBoardAfterTheWaitOrForDiamonds()
    {
        using var game = new StartedGame();
        game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        game.App.Await(ScreenController.Screen<OrderBoardScreen>().Show());
        game.App.Advance(1);
        var board = (OrderBoardScreen)ScreenController.Instance.Peek()!;
        foreach (bool pays in (bool[])[false, true])
        {
            const int slot = 2;
            game.App.Click(board.GetAllOrders.ElementAt(slot).Rect);
            game.App.Click(board.DeleteButton.Rect);
            game.App.Advance(1);
            var next = Orderboard.InstanceReadonly.orders[slot]!;
            Assert.True(next.IsCooldown);
            if (pays)
                StartedGame.Exchange(
                    () => game.App.Click(FindSpeedupButton()!.Rect), price: [ItemStack.Cash(SharedUtils.GetSpeedupCashCost(next.activeTime))], reward: []);
            else
                game.GoTo(next.activeTime);
            game.App.Advance(1.5f);
            Assert.Null(FindSpeedupButton());

            // Only slots that wait for their next order have this button.
            BlockButton? FindSpeedupButton() => board.GetAllOrders.ElementAt(slot).Object.GetBelow<BlockButton>();
        }
    }

    [Fact]
    public void RewardsOfAnOrderDontFlyAgainAfterARestart()
    {
        using var game = new StartedGame();
        game.App.Await(new QuestPlayer.GiveStacks { stacks = Orderboard.InstanceReadonly.orders[0]!.required }.WaitForServerApprove());
        game.App.Await(ScreenController.Screen<OrderBoardScreen>().Show(Orderboard.InstanceReadonly.orders[0]!));
        game.App.Advance(1);
        game.App.Click(((OrderBoardScreen)ScreenController.Instance.Peek()!).CollectButton.Rect);
        Assert.Equal(1, Orderboard.InstanceReadonly.completed);
        game.App.Await(Initialization.RestartGame());
        game.App.Advance(2);
        Assert.False(DropSystem.Active);
    }

    [Theory]
    [InlineData(true, "[First] "), InlineData(false, "")]
    public void GeneratorOfAnOrderIsShownOnlyToDevelopers(bool isCheats, string type)
    {
        using var game = new StartedGame(prepare: () => AppVersion.App.IsCheats = isCheats) { Ending = () => AppVersion.App.IsCheats = false };
        var order = Orderboard.InstanceReadonly.orders[0]!;
        game.App.Await(ScreenController.Screen<OrderBoardScreen>().Show(order));
        game.App.Advance(1);
        var board = (OrderBoardScreen)ScreenController.Instance.Peek()!;
        Assert.Contains($"{type}{order.character!.Data!.caption}", board.Details.Object.AllBelow<Label>().ToArray().Select(label => label.Text));
    }

    static void AssertWithin(UIRect paper, UIRect thing)
    {
        Assert.InRange(thing.ScreenAt(0, .5f).X, paper.ScreenAt(0, .5f).X, paper.ScreenAt(1, .5f).X);
        Assert.InRange(thing.ScreenAt(1, .5f).X, paper.ScreenAt(0, .5f).X, paper.ScreenAt(1, .5f).X);
    }
}
