using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Builds the first bakery of a new player.</summary>
static class BakerySteps
{
    static FactoryEntityBehaviour Bakery => WorldController.Instance!.Home!.PlayerMap.PlayerEntities.OfType<FactoryEntityBehaviour>().Single();

    /// <summary>Buys a bakery in the shop, places it where the game proposes, waits until it is built, and opens its panel.</summary>
    /// <remarks>Also gives the experience for the building. Restarts the game, so entities that were found before are destroyed.</remarks>
    public static FactoryEntityBehaviour BuildBakery(this StartedGame game)
    {
        game.BuyBakery();
        Assert.False(Bakery.IsBuilt);
        game.RestartLater(Duration.Minutes(1));

        var finishedSign = Bakery.ui.GetEntityTooltip<BuildEntityTooltip>()!.Object.GetBelow<Pin>()!;
        game.App.Click(finishedSign.Rect);
        game.App.Advance(1);
        Assert.True(Bakery.IsBuilt);
        game.App.Click(WorldController.Instance!.WorldToScreenPos(Bakery.Object.WorldPosition));
        game.App.Advance(1);
        return Bakery;
    }

    static void BuyBakery(this StartedGame game)
    {
        int money = Inventory.InstanceReadonly.money;
        game.App.Click(MainScreen.Instance!.ShopButton.Rect);
        game.App.Advance(1);
        // The bakery is the shop's first offer, and costs 60 coins.
        game.App.Click(((ShopScreen)ScreenController.Instance.Peek()!).Offers.First().BuyButton.Rect);
        game.App.Advance(1);
        // The game proposes a position, and the green button accepts it.
        game.App.Click(MainScreen.Instance!.EditTool.ApplyButton!.Rect);
        game.App.Advance(.5f);
        Assert.Equal(money - 60, Inventory.InstanceReadonly.money);
    }
}
