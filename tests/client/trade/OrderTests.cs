using Corvane.Modules;

namespace Corvane.Client.Tests;

public sealed class OrderTests
{
    /// <summary>Grown towns ask for up to four goods at once.</summary>
    [Fact]
    public void GoodsStayOnTheirPaperHoweverManyTheyAre()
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

    static void AssertWithin(UIRect paper, UIRect thing)
    {
        Assert.InRange(thing.ScreenAt(0, .5f).X, paper.ScreenAt(0, .5f).X, paper.ScreenAt(1, .5f).X);
        Assert.InRange(thing.ScreenAt(1, .5f).X, paper.ScreenAt(0, .5f).X, paper.ScreenAt(1, .5f).X);
    }
}
