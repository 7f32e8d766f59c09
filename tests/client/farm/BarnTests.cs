using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the barn's screen, where players sell their goods. <see cref="BarnUpgradeTests"/> tests how they enlarge the barn.</summary>
public sealed class BarnTests : GameTests
{
    static Inventory Wallet => Inventory.InstanceReadonly;

    static ItemData Milk => GlobalConfigs.Instance.items.milk!;

    [Fact]
    public void GoodsAreSoldFromTheBarnDownToTheLastOne()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.SetItems(7, "milk"));
        int money = Wallet.money;
        var barn = OpenBarn();
        var tooltip = barn.Tooltip;
        Select(barn, "milk");
        AssertOffers(tooltip, 3);
        App.Click(tooltip.Increase.Rect);
        App.Click(tooltip.Decrease.Rect);
        AssertOffers(tooltip, 3);
        // Clicks these two buttons where they are closest to each other, as a player in a hurry does.
        App.Click(tooltip.Increase.Rect.ScreenAt(.9f, .5f));
        App.Click(tooltip.SellButton.Rect.ScreenAt(.05f, .5f));
        App.Advance(1);
        Assert.Equal((7 - 4, money + 4 * Milk.moneyCount), (Wallet.Count(Milk), Wallet.money));

        // The player sells the other three at once.
        Select(barn, "milk");
        AssertOffers(tooltip, 1);
        // The last click has no effect, because there is no more milk.
        for (int i = 0; i < 3; i++)
            App.Click(tooltip.Increase.Rect);
        AssertOffers(tooltip, 3);
        ClickAndWait(tooltip.SellButton.Rect);
        Assert.Equal((0, money + 7 * Milk.moneyCount), (Wallet.Count(Milk), Wallet.money));
    }

    /// <summary>The player changes the tab after selling all milk, which has left a gap in the list.</summary>
    [Fact]
    public void TabForCropsShowsNothingElse()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.SetItems(1, "milk", "bread", "wheat"));
        var barn = OpenBarn();
        Select(barn, "milk");
        ClickAndWait(barn.Tooltip.SellButton.Rect);
        Assert.Equal(0, Wallet.Count(Milk));

        ClickAndWait(barn.Object.AllBelow<WindowTab>().ToArray()[(int)InventoryScreen.Category.Crop].Rect);
        Assert.All(barn.Goods, goods => Assert.Equal(ItemData.Category.Crop, goods.Stack.item!.category));
        Assert.NotEmpty(barn.Goods);
    }

    /// <summary>Sold-out goods leave a gap. If other goods moved there, the player's next click would sell the wrong ones.</summary>
    [Fact]
    public void GoodsKeepTheirPositionsWhileTheBarnIsOpen()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.items.Clear();
            wallet.SetItems(2, "wheat");
            wallet.SetItems(9, "milk");
            wallet.SetItems(8, "bread");
            wallet.SetItems(7, "egg");
        });
        var barn = OpenBarn();
        // The barn sorts the goods by their amounts when it opens.
        Assert.Equal(["milk", "bread", "egg", "wheat"], GetNames(barn));
        var positions = barn.Goods.ToDictionary(goods => goods.Stack.item!.name, goods => App.Center(goods.Rect));
        // Each sale takes half of the remaining amount, so it takes four sales to sell all eight breads.
        foreach (string good in (string[])["milk", "bread", "bread", "bread", "bread"])
        {
            Select(positions[good]);
            ClickAndWait(barn.Tooltip.SellButton.Rect);
        }
        Assert.Equal(["milk", "egg", "wheat"], GetNames(barn));
        Assert.Equal((5, 0), (Wallet.Count(Milk), Wallet.Count(GlobalConfigs.Instance.items.bread)));
        Assert.All(barn.Goods, goods => Assert.Equal(positions[goods.Stack.item!.name], App.Center(goods.Rect)));
        Select(positions["bread"]);
        Assert.False(barn.Tooltip.Object.Active);

        App.Await(ScreenController.Instance.CloseAllScreens());
        Assert.Equal(["egg", "milk", "wheat"], GetNames(OpenBarn()));
    }

    /// <summary>On the lowest shelf, the tooltip with the sell button covers the goods, so the second click could hit the button.</summary>
    [Fact]
    public void ADoubleClickOnGoodsSellsNone()
    {
        // Four full shelves.
        const int kinds = 28;
        Game.RestartLater(Duration.Zero, wallet =>
        {
            foreach (var item in GameData.All<ItemData>().Where(item => item.moneyCount > 0).Take(kinds))
                wallet.items[item.itemId] = 2;
        });
        int stored = Wallet.storage;
        var position = OpenBarn().Goods.ElementAt(kinds - 1).Rect.ScreenAt(.8f, .2f);
        App.Click(position);
        App.Advance(.2f);
        App.Click(position);
        App.Advance(1);
        Assert.Equal(stored, Wallet.storage);
    }

    /// <summary>Old versions of the game had a barn on the farm, too.</summary>
    [Fact]
    public void BarnBuildingOpensTheInventory()
    {
        var barn = EntityExtensions.CreateEntity(GlobalConfigs.Instance.entities.barn!);
        WorldController.Instance!.Home!.PlayerMap.Object.AddChild(barn);
        barn.Tap();
        App.Advance(1);
        Assert.IsType<InventoryScreen>(Top);
    }

    /// <summary>Opens the barn from the main screen.</summary>
    InventoryScreen OpenBarn()
    {
        ClickAndWait(MainScreen.Instance!.Object.GetBelow<StorageCount>()!.Rect);
        return (InventoryScreen)Top;
    }

    /// <summary>Clicks goods on a shelf, and waits for the tooltip that sells them.</summary>
    void Select(InventoryScreen barn, string item) => Select(App.Center(barn.Goods.Single(goods => goods.Stack.item!.name == item).Rect));

    void Select(Vector2 position)
    {
        App.Click(position);
        App.Advance(.6f);
    }

    static IEnumerable<string> GetNames(InventoryScreen barn) => barn.Goods.Select(goods => goods.Stack.item!.name);

    /// <summary>Checks the amount that the player would sell. The tooltip first proposes half of the goods, rounded down, but at least one.</summary>
    static void AssertOffers(InventoryItemTooltip tooltip, int amount) =>
        Assert.Contains($"{amount}", tooltip.Object.AllBelow<Label>().ToArray().Select(label => label.Text));
}
