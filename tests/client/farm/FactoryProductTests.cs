using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Tests how the player collects the finished products on the shelf of a factory.</summary>
public sealed class FactoryProductTests : FactoryGameTests
{
    [Fact]
    public void BakeryIsBoughtBuiltAndBakes()
    {
        Game.BuildBakery();
        Bake(1);
        Assert.Equal("bread", Bakery.Recipes!.RecipeFromSlot(0)!.rewards[0].item!.name);

        Game.RestartLater(Duration.Minutes(5));
        // The sign above the bakery leads to its panel.
        ClickAndWait(Scene.UI.Object.GetBelow<Pin>()!.Rect);
        App.Click(Panel.Shelf.Last(product => product.IsReady).Rect);
        // Waits until the bread has reached the barn.
        App.Advance(2);
        Assert.Equal(1, BreadCount);
    }

    [Fact]
    public void OneSweepCollectsAllProductsThatFitIntoTheBarn()
    {
        StartWithBakery();
        Bake(2);
        BuySlot();
        Assert.Equal(3, Bakery.Recipes!.slotCount);
        // Bread can also be dragged into the machine.
        App.Drag(steps: 6, App.Center(Panel.Tools.First().Rect), App.Center(Panel.Machine.Rect));
        App.Advance(1);
        Assert.Equal(3, CountQueuedBreads());

        Game.RestartLater(Duration.Minutes(20), wallet => wallet.FillBarn(room: 2));
        OpenPanel<FactoryScreen>(Bakery);
        FactoryReadyItemView[] shelf = [.. Panel.Shelf];
        App.Drag(steps: 6, App.Center(shelf[0].Rect), App.Center(shelf[3].Rect));
        App.Advance(1);
        Assert.Equal(2, BreadCount);
        Assert.Equal(1, Bakery.Recipes!.Ready);
        Assert.IsType<InventoryUpgradeScreen>(Top);
    }

    /// <summary>Until the server responds, the profile still contains the products, but each of them can be collected only once.</summary>
    [Fact]
    public void ProductsAreCollectedOnceWhileTheServerIsBusy()
    {
        StartWithBakery();
        Bake(2);
        App.Advance(1);
        Game.RestartLater(Duration.Minutes(20));
        OpenPanel<FactoryScreen>(Bakery);
        Assert.Equal(2, Bakery.Recipes!.Ready);
        Vector2[] breads = [.. Panel.Shelf.Take(2).Select(good => App.Center(good.Rect))];
        new ServerQuestion().Run();
        App.Stall(() => Array.ForEach(breads, App.Click));
        App.Advance(2);
        Assert.Equal(0, Bakery.Recipes.Ready);
        Assert.Equal(2, BreadCount);
    }

    /// <summary>The player takes a product, then speeds up the next. If the speedup were sent first, its product would take the barn's last space.</summary>
    [Fact]
    public void CollectedProductReachesTheBarnBeforeTheNextSpeedup()
    {
        StartWithBakery();
        Bake(2);
        App.Advance(1);
        var firstIsReady = Bakery.Recipes!.FinishTime.TimeLeft + Duration.Seconds(1);
        Game.RestartLater(firstIsReady, wallet => wallet.FillBarn(room: 1));
        OpenPanel<FactoryScreen>(Bakery);
        App.Click(Panel.Shelf.First().Rect);
        App.Advance(.2f);
        App.Click(Panel.Machine.SpeedupButton.Rect);
        App.Advance(2);
        Assert.Equal(2, BreadCount);
        Assert.True(Bakery.Recipes!.IsEmpty);
    }
}
