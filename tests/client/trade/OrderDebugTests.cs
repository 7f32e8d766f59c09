using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests what the order board shows only to developers.</summary>
public sealed class OrderDebugTests
{
    /// <summary>The name of the customer comes after the generator that has created the order.</summary>
    [Theory]
    [InlineData(true, "[First] "), InlineData(false, "")]
    public void GeneratorOfAnOrderIsShownOnlyToDevelopers(bool isCheats, string generator)
    {
        using var game = new StartedGame(prepare: () => AppVersion.App.IsCheats = isCheats) { Ending = () => AppVersion.App.IsCheats = false };
        var order = Orderboard.InstanceReadonly.orders[0]!;
        game.App.Await(ScreenController.Screen<OrderBoardScreen>().Show(order));
        game.App.Advance(1);
        var details = ((OrderBoardScreen)ScreenController.Instance.Peek()!).Details;
        Assert.Contains($"{generator}{order.character!.Data!.caption}", details.Object.AllBelow<Label>().ToArray().Select(label => label.Text));
    }
}
