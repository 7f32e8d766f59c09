using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Client.Tests;

/// <summary>Tests how players enlarge the barn: on the screen that opens when something doesn't fit into it, or inside the barn.</summary>
public sealed class BarnUpgradeTests : GameTests
{
    static Inventory Wallet => Inventory.InstanceReadonly;

    static StorageLevelData FirstUpgrade => GlobalConfigs.Instance.storage[1];
    static StorageLevelData LastUpgrade => GlobalConfigs.Instance.storage[^1];

    /// <summary>A season can enlarge the barn, too. The screen must include that in the old and the new size.</summary>
    [Fact]
    public void UpgradeScreenPromisesTheRightSize()
    {
        PrepareLastUpgrade();
        int limit = Wallet.storageLimit;
        var screen = OpenUpgradeScreen();
        string promised = string.Join(' ', screen.Object.AllBelow<Label>().ToArray().Select(label => label.Text));
        ClickAndWait(screen.UpgradeButton.Rect);
        Assert.InRange(Wallet.storageLimit, limit + 1, int.MaxValue);
        Assert.Contains($"{Wallet.storageLimit} things instead of {limit}", promised);
    }

    /// <summary>After the last upgrade, the button of the same screen opens the barn, where the player can sell something.</summary>
    [Fact]
    public void AFullBarnIsEnlargedUntilItCantGetLarger()
    {
        PrepareLastUpgrade();
        var screen = OpenUpgradeScreen();
        StartedGame.Exchange(() =>
        {
            App.Click(screen.UpgradeButton.Rect);
            App.Advance(2);
        }, price: LastUpgrade.cost, reward: []);
        Assert.IsType<MainScreen>(Top);
        ClickAndWait(OpenUpgradeScreen().UpgradeButton.Rect);
        Assert.IsType<InventoryScreen>(Top);
    }

    /// <summary>The button inside the barn leads to a popup that lists the materials.</summary>
    [Fact]
    public void EnlargingTheBarnFromInsideIsHeard()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.currency[CurrencyType.Money].count = 100;
            wallet.SetItems(9, "plank");
        });
        int limit = Wallet.storageLimit;
        ClickAndWait(MainScreen.Instance!.Object.GetBelow<StorageCount>()!.Rect);
        ClickAndWait(((InventoryScreen)Top).UpgradeButton.Rect);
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
        Assert.Equal(FirstUpgrade.cost.First(stack => stack.item != null).amount, Wallet.storage);
        Assert.Equal(Tone.Leaf, screen.UpgradeButton.Tone);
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
        const int diamonds = 500;
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.currency[CurrencyType.Cash].count = diamonds;
            wallet.currency[CurrencyType.Money].count = 0;
            // The player has all materials except for one unit of each.
            foreach (var stack in FirstUpgrade.cost.Where(stack => stack.item != null))
                wallet.items[stack.itemId] = stack.amount - 1;
        });
        int limit = Wallet.storageLimit, price = SharedUtils.GetMissingCashCost(FirstUpgrade.cost);
        App.Click(OpenUpgradeScreen().UpgradeButton.Rect);
        var popup = WaitFor<NeedResourcesPopup>();
        var window = popup.Object.GetBelow<Popup>()!;
        float height = window.Rect.Size.Y;
        App.Click(popup.BuyButton.Rect);
        App.Until(() => Top is MainScreen);
        // Nothing is missing any more, but the window must not shrink while it fades out.
        Assert.Equal(height, window.Rect.Size.Y);
        Assert.Equal((diamonds - price, 0), (Wallet.cash, Wallet.money));
        Assert.InRange(Wallet.storageLimit, limit + 1, int.MaxValue);
    }

    /// <summary>Gives the player a barn that can be enlarged only once more, everything that this costs, and the perk of a season.</summary>
    void PrepareLastUpgrade()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.storageLevel = GlobalConfigs.Instance.storage.Length - 2;
            wallet.AddCoins(500000);
            foreach (var stack in LastUpgrade.cost.Where(stack => stack.item != null))
                wallet.items[stack.itemId] += stack.amount;
        });
        App.Await(new ImproveBarn().WaitForServerApprove());
    }

    /// <summary>Opens the screen that offers a larger barn when something doesn't fit into it.</summary>
    InventoryUpgradeScreen OpenUpgradeScreen()
    {
        UserGlobal.EnsureEnoughStorageSpace(Wallet.storageLimit + 1, LocationType.Farm).Forget();
        App.Advance(1);
        return (InventoryUpgradeScreen)Top;
    }

    /// <summary>Gives the player the perk with which a season enlarges the barn.</summary>
    sealed class ImproveBarn : Module<Perks>.Request
    {
        protected override void Process(Perks perks) =>
            perks.AddPerk(GameData.All<PerkData>().Single(perk => perk.type == PerkType.StorageLimit), source: default);
    }
}
