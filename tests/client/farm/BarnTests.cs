using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Client.Tests;

/// <summary>Tests how players sell goods from the barn, and how they enlarge it.</summary>
public sealed class BarnTests : GameTests
{
    static Inventory Wallet => Inventory.InstanceReadonly;
    static CommonItems Items => GlobalConfigs.Instance.items;

    [Fact]
    public void GoodsAreSoldFromTheBarnDownToTheLastOne()
    {
        FillWithMilk(7);
        var barn = OpenBarn();
        App.Click(barn.Goods.Single(goods => goods.Stack.item == Items.milk).Rect);
        App.Advance(.5f);
        // The tooltip proposes to sell 3 of the 7.
        App.Click(barn.Tooltip.Increase.Rect);
        App.Click(barn.Tooltip.Decrease.Rect);
        // Increases the amount to 4 and sells the milk. Clicks the two buttons where they are closest to each other, as a player in a hurry does.
        App.Click(barn.Tooltip.Increase.Rect.ScreenAt(.9f, .5f));
        int money = Wallet.money;
        App.Click(barn.Tooltip.SellButton.Rect.ScreenAt(.05f, .5f));
        App.Advance(1);
        Assert.Equal((7 - 4, money + 4 * Items.milk!.moneyCount), (Wallet.Count(Items.milk), Wallet.money));

        // The player sells all the rest at once.
        App.Click(barn.Goods.Single(goods => goods.Stack.item == Items.milk).Rect);
        App.Advance(.5f);
        for (int i = 0; i < 3; i++)
            App.Click(barn.Tooltip.Increase.Rect);
        ClickAndWait(barn.Tooltip.SellButton.Rect);
        Assert.Equal((0, money + 7 * Items.milk.moneyCount), (Wallet.Count(Items.milk), Wallet.money));
    }

    /// <summary>The player changes the tab after selling all milk, which has left a gap in the list.</summary>
    [Fact]
    public void TabForCropsShowsNothingElse()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.SetItems(1, "milk", "bread", "wheat"));
        var barn = OpenBarn();
        App.Click(barn.Goods.Single(goods => goods.Stack.item == Items.milk).Rect);
        App.Advance(.5f);
        ClickAndWait(barn.Tooltip.SellButton.Rect);
        Assert.Equal(0, Wallet.Count(Items.milk));

        App.Click(barn.Object.AllBelow<WindowTab>().ToArray()[(int)InventoryScreen.Category.Crop].Rect);
        App.Advance(.3f);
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
        var positions = barn.Goods.ToDictionary(goods => goods.Stack.item!.name, goods => App.Center(goods.Rect));
        // The barn sorts the goods by their amounts when it opens.
        Assert.Equal(["milk", "bread", "egg", "wheat"], barn.Goods.Select(goods => goods.Stack.item!.name));
        // Each sale takes half of the remaining amount, so it takes four sales to sell all eight breads.
        foreach (string good in (string[])["milk", "bread", "bread", "bread", "bread"])
        {
            App.Click(positions[good]);
            App.Advance(.6f);
            ClickAndWait(barn.Tooltip.SellButton.Rect);
        }
        Assert.Equal((5, 0), (Wallet.Count(Items.milk), Wallet.Count(Items.bread)));
        Assert.Equal(["milk", "egg", "wheat"], barn.Goods.Select(goods => goods.Stack.item!.name));
        Assert.All(barn.Goods, goods => Assert.Equal(positions[goods.Stack.item!.name], App.Center(goods.Rect)));
        App.Click(positions["bread"]);
        App.Advance(.6f);
        Assert.False(barn.Tooltip.Object.Active);

        App.Await(ScreenController.Instance.CloseAllScreens());
        barn = OpenBarn();
        Assert.Equal(["egg", "milk", "wheat"], barn.Goods.Select(goods => goods.Stack.item!.name));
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
            {
                wallet.items[item.itemId] = 2;
                wallet.storage += 2;
            }
        });
        var barn = OpenBarn();
        int stored = Wallet.storage;
        var position = barn.Goods.ElementAt(kinds - 1).Rect.ScreenAt(.8f, .2f);
        App.Click(position);
        App.Advance(.2f);
        App.Click(position);
        App.Advance(1);
        Assert.Equal(stored, Wallet.storage);
    }

    [Fact]
    public void BarnBuildingOpensTheInventory()
    {
        var barn = EntityExtensions.CreateEntity(GlobalConfigs.Instance.entities.barn!);
        WorldController.Instance!.Home!.PlayerMap.Object.AddChild(barn);
        barn.Tap();
        App.Advance(1);
        Assert.IsType<InventoryScreen>(Top);
    }

    [Fact]
    public void AFullBarnIsEnlargedUntilItCantGetLarger()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.storageLevel = GlobalConfigs.Instance.storage.Length - 2;
            wallet.AddCoins(500000);
            foreach (var stack in GlobalConfigs.Instance.storage[^1].cost.Where(stack => stack.item != null))
            {
                wallet.items[stack.itemId] += stack.amount;
                wallet.storage += stack.amount;
            }
        });
        App.Await(new ImproveBarn().WaitForServerApprove());
        int limit = Wallet.storageLimit;
        var screen = OpenUpgradeScreen();
        string announced = string.Join(' ', screen.Object.AllBelow<Label>().ToArray().Select(label => label.Text));
        StartedGame.Exchange(() =>
        {
            App.Click(screen.UpgradeButton.Rect);
            App.Advance(2);
        }, price: GlobalConfigs.Instance.storage[^1].cost, reward: []);
        Assert.InRange(Wallet.storageLimit, limit + 1, int.MaxValue);
        Assert.Contains($"{Wallet.storageLimit} things instead of {limit}", announced);
        Assert.IsType<MainScreen>(Top);

        // The barn can't be enlarged any more. The button now opens the barn, where the player can sell something.
        ClickAndWait(OpenUpgradeScreen().UpgradeButton.Rect);
        Assert.IsType<InventoryScreen>(Top);
    }

    /// <summary>The barn's own button leads to a popup that lists the materials. The other way is the screen that opens when the barn is full.</summary>
    [Fact]
    public void EnlargingTheBarnFromInsideIsHeard()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.currency[CurrencyType.Money].count = 100;
            wallet.SetItems(9, "plank");
        });
        var barn = OpenBarn();
        int limit = Wallet.storageLimit;
        ClickAndWait(barn.UpgradeButton.Rect);
        App.Click(((NeedResourcesPopup)Top).BuyButton.Rect);
        App.Until(() => Wallet.storageLimit > limit);
        Assert.Contains("coins", SoundEmitters.Runtime.Select(sound => sound.ClipGUID));
    }

    /// <summary>While the screen is open, a tutorial gives the player the missing materials.</summary>
    [Fact]
    public void BarnUpgradeScreenIncludesMaterialsFromTheTutorial()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.items.Clear();
            wallet.currency[CurrencyType.Money].count = 100;
        });
        new ForgetTutorial { id = TutorialId.InventoryFull }.Run();
        var screen = OpenUpgradeScreen();
        App.Until(() => TutorialSystem.active);
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
        App.Frames(2);
        Assert.Same(screen, Top);
        Assert.Equal(GlobalConfigs.Instance.storage[1].cost.First(stack => stack.item != null).amount, Wallet.storage);
        Assert.True(screen.UpgradeButton.Tone == Tone.Leaf);
        Assert.DoesNotContain(screen.Object.AllBelow<Label>().ToArray(), label => label.Text.StartsWith("0/"));
    }

    [Fact]
    public void MissingMaterialsForALargerBarnAreShown()
    {
        App.Click(OpenUpgradeScreen().UpgradeButton.Rect);
        App.Advance(1.5f);
        Assert.IsType<NeedResourcesPopup>(Top);
        Top.Close();
        App.Advance(1);
        Assert.IsType<MainScreen>(Top);
    }

    /// <summary>The price on the button includes everything that the player lacks, also coins.</summary>
    [Fact]
    public void MissingMaterialsAreBoughtTogetherWithALargerBarn()
    {
        var cost = GlobalConfigs.Instance.storage[1].cost;
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.currency[CurrencyType.Cash].count = 500;
            wallet.currency[CurrencyType.Money].count = 0;
            // The player has all materials except for one unit of each.
            foreach (var stack in cost.Where(stack => stack.item != null))
                wallet.items[stack.itemId] = stack.amount - 1;
        });
        int limit = Wallet.storageLimit, price = SharedUtils.GetMissingCashCost(cost);
        App.Click(OpenUpgradeScreen().UpgradeButton.Rect);
        var popup = WaitFor<NeedResourcesPopup>();
        var window = popup.Object.GetBelow<Popup>()!;
        float height = window.Rect.Size.Y;
        App.Click(popup.BuyButton.Rect);
        App.Until(() => Top is MainScreen);
        // Nothing is missing any more, but the window must not shrink while it fades out.
        Assert.Equal(height, window.Rect.Size.Y);
        Assert.Equal((500 - price, 0), (Wallet.cash, Wallet.money));
        Assert.InRange(Wallet.storageLimit, limit + 1, int.MaxValue);
    }

    /// <summary>Opens the barn from the main screen.</summary>
    InventoryScreen OpenBarn()
    {
        ClickAndWait(MainScreen.Instance!.Object.GetBelow<StorageCount>()!.Rect);
        return (InventoryScreen)Top;
    }

    /// <summary>Opens the screen that offers a larger barn when something doesn't fit into it.</summary>
    InventoryUpgradeScreen OpenUpgradeScreen()
    {
        UserGlobal.EnsureEnoughStorageSpace(Wallet.storageLimit + 1, LocationType.Farm).Forget();
        App.Advance(1);
        return (InventoryUpgradeScreen)Top;
    }

    void FillWithMilk(int amount) => Game.RestartLater(Duration.Zero, wallet =>
    {
        wallet.items[Items.milk!.itemId] = amount;
        wallet.storage += amount;
    });

    /// <summary>Gives the player the perk with which a season enlarges the barn.</summary>
    sealed class ImproveBarn : Module<Perks>.Request
    {
        protected override void Process(Perks perks) =>
            perks.AddPerk(GameData.All<PerkData>().Single(perk => perk.type == PerkType.StorageLimit), source: default);
    }
}
