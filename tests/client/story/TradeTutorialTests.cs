/*
 * Plays tutorials about trade in a freshly restarted town and checks what they leave behind. Each
 * test first prepares a town of a suitable level, then hands PlayTutorial the id and an action
 * that sets the tutorial off, usually a tap on a building. Progress made before a restart would
 * not count, so the restart comes first.
 */
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorials about the market, the order board and the harbour.</summary>
public sealed class TradeTutorialTests : PlayedTutorialTests
{
    /// <summary>
    /// Adds up the inventory again on each read, so a value kept in a local variable can be
    /// compared with a later one.
    /// </summary>
    static int MaterialCount =>
        GameData.All<ItemData>().Where(item => item.category == ItemData.Category.Materials).Sum(item => Inventory.InstanceReadonly.Count(item));

    [Fact]
    public void ClickOnTheMarketStartsItsTutorial()
    {
        RestartWithMarket();
        PlayTutorial(TutorialId.Market, () => City.GetSlot<MarketEntityBehaviour>()!.Tap());
    }

    [Fact]
    public void OrderBoardTutorialDoesntStartIfTheBoardOpensForACertainOrder()
    {
        RestartWithMarket();
        // Leaves just the tutorial under test open, so no other one can make the check of
        // TutorialSystem.active fail.
        new FinishTutorials { except = TutorialId.Orderboard }.Run();
        App.Await(ScreenController.Screen<OrderBoardScreen>().Show(Orderboard.InstanceReadonly.orders[1]!));
        App.Advance(1);
        Assert.False(TutorialSystem.active);

        // The same tutorial must still be available afterwards, now that the board is opened by a
        // tap.
        App.Await(ScreenController.Instance.CloseAllScreens());
        PlayTutorial(TutorialId.Orderboard, ClickOrderBoard);
    }

    /// <summary>The board creates a special order for this tutorial, which the player removes.</summary>
    [Fact]
    public void TutorialExplainsHowToRemoveAnOrder()
    {
        RestartWithMarket();
        new FinishTutorials { except = TutorialId.OrderboardDeleteMeOrder }.Run();
        new Orderboard.RemoveOrderRequest { orderId = 0 }.Run();
        // The order with id 0 is removed before these two hours pass, and the tutorial is played
        // only after them.
        Game.RestartLater(Duration.Hours(2));
        PlayTutorial(TutorialId.OrderboardDeleteMeOrder, ClickOrderBoard);
        Assert.DoesNotContain(Orderboard.InstanceReadonly.orders, order => order?.type == OrderBoardGeneratorType.DeleteMe);
    }

    [Fact]
    public void HarbourTutorialGivesMaterials()
    {
        RestartWithTown(level: 8, district: 1);
        int materials = MaterialCount;
        PlayTutorial(TutorialId.Cargoport, () => City.GetSlot<PortEntityBehaviour>()!.Tap());
        Assert.True(MaterialCount > materials);
    }

    /// <summary>The harbour's tutorial can start when the player begins to build the school, while the bank is still open.</summary>
    [Fact]
    public void HarbourTutorialClosesTheBank()
    {
        RestartWithTown(level: 8, district: 1);
        App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Money));
        // Starts the tutorial directly instead of tapping the harbour, because the bank's screen
        // is still open.
        PlayTutorial(TutorialId.Cargoport, () => CargoportTutorial.Start().Forget());
    }

    void RestartWithMarket() => RestartWithTown(level: 6, built: ["market", "rayHouse"]);

    static void ClickOrderBoard() => City.GetSlot<OrderboardEntityBehaviour>()!.Tap();
}
