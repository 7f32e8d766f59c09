using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the architecture bureau, where players complete orders to earn compasses, and pay with them for chests that contain decorations.</summary>
public sealed class BureauTests : GameTests
{
    static Inventory Wallet => Inventory.InstanceReadonly;
    static ArchitectureBureauData Data => ArchitectureBureauData.Instance;

    [Fact]
    public void ChestIsOpenedOnceAndItsDecorationIsBuilt()
    {
        GrowTown();
        Find("bureau").Tap();
        App.Advance(1);
        var plan = ((ArchitectureBureauScreen)Top).ChestCards.First();
        int silver = Wallet.Count(Data.silverCompass), money = Wallet.money;
        App.Click(App.Center(plan.BuyChestButton.Rect));
        App.Click(App.Center(plan.BuyChestButton.Rect));
        App.Until(() => Top is ArchitectureBureauAwardScreen);
        App.Advance(1);
        Assert.Equal(silver - 4, Wallet.Count(Data.silverCompass));
        // The counter includes the coins from the chest only after they have arrived.
        Assert.Equal((money + 150, money), (Wallet.money, FakeInventory.Money));
        // Opens the chest, skips the rest of the animation, and continues.
        for (int i = 0; i < 3; i++)
        {
            App.Click(new Vector2(30));
            App.Advance(.1f);
        }
        App.Until(() => ScreenController.Instance.IsScreen<MainScreen>() && FakeInventory.Money == Wallet.money);
        Assert.Contains(
            WorldController.Instance!.Home!.PlayerCity.Object.AllBelow<SurpriseDecorBehaviour>().ToArray(),
            decoration => decoration.ClientLevel > 0 && decoration.View != null);
    }

    [Fact]
    public void BureauSignShowsTheRarestChest()
    {
        GrowTown();
        Assert.Equal("woodenCase", GetSign());
        App.Await(new ChangeInventory { stacks = [ItemStack.SpecialItem(Data.goldCompass, 3)] }.WaitForServerApprove());
        Assert.Equal("brassCase", GetSign());

        static string? GetSign() => Find("bureau").ui.GetEntityTooltip<ArchitectureBureauTooltip>()?.Object.GetBelow<Pin>()!.Icon;
    }

    [Fact]
    public void MissingGoldenCompassesLeadToTheirSources()
    {
        GrowTown();
        Find("bureau").Tap();
        App.Advance(1);
        App.Click(((ArchitectureBureauScreen)Top).GetChestForGoldCompass()!.BuyChestButton.Rect);
        App.Until(() => Top is NotEnoughResourcesPopup);
        App.Advance(1);
        App.Click(Top.Object.AllBelow<BlockButton>().ToArray().AsEnumerable().First(button => button.IsRunning && button.Interactable).Rect);
        App.Until(() => Top is ArchitectureBureauScreen && TutorialSystem.active);
        App.Advance(1);
        Assert.Equal(2, TutorialBehaviour.Instance.Object.AllBelow<TutorialArrow>().ToArray().Length);
        App.Click(new Vector2(30));
        App.Advance(1);
        Assert.False(TutorialSystem.active);
    }

    [Fact]
    public void CompassCounterShowsTheDescriptionWhenClicked()
    {
        GrowTown();
        Find("bureau").Tap();
        App.Advance(1);
        App.Click(Top.Object.GetBelow<ResourceCount>()!.Rect);
        App.Frames(2);
        Assert.Equal($"{Data.silverCompass.description}", Top.Object.GetBelow<MessageTooltip>()!.Object.GetBelow<Label>()!.Text);
    }

    /// <summary>The coins for the last order fly in front of the button. They must not receive its clicks.</summary>
    [Fact]
    public void FlyingRewardsDontCoverTheButtonForTheNextOrder()
    {
        GrowTown();
        Find("bureauDesk").Tap();
        App.Advance(1);
        var screen = (BureauOrderScreen)Top;
        App.Click(screen.CompleteButton.Rect);
        App.Until(() => !screen.CompleteButton.Object.IsLive);
        // The experience for the order hasn't reached its counter yet.
        Assert.True(FakeInventory.Experience < Wallet.experience);
        App.Until(() => screen.CompleteButton.Object.IsLive);
        App.Frames(2);
        Assert.DoesNotContain(screen.Object.AllBelow<DropItemView>().ToArray(), icon => icon.Object.Get<CanvasGroup>()!.TakesPointers);
    }

    [Fact]
    public void SeriesOfOrdersGivesCompassesAndTheNextOneCostsDiamonds()
    {
        GrowTown();
        var desk = Find("bureauDesk");
        Assert.True(desk.ui.GetEntityTooltip<BureauDeskTooltip>()!.Shown);
        desk.Tap();
        App.Advance(1);
        var screen = (BureauOrderScreen)Top;
        int orders = ArchitectureBureau.InstanceReadonly.targetCount;
        for (int done = 1; done <= orders; done++)
        {
            App.Click(App.Center(screen.CompleteButton.Rect));
            App.Click(App.Center(screen.CompleteButton.Rect));
            App.Advance(3);
            Assert.Equal(done < orders, screen.ProgressView.Object.AllBelow<Label>().ToArray().Any(label => label.Text == $"{done}/{orders}"));
        }
        // The counter doesn't include the compasses from the chest until they have arrived.
        Assert.True(ArchitectureBureau.InstanceReadonly.IsCooldown);
        Assert.Equal(50, FakeInventory.Item(ItemStack.SpecialItem(Data.silverCompass, 1)));
        App.Click(((AwardsScreen)Top).CollectButton.Rect);
        App.Advance(4);
        Assert.Equal(53, Wallet.Count(Data.silverCompass));
        Assert.Equal((Wallet.money, Wallet.storage), (FakeInventory.Money, FakeInventory.Storage));

        int cash = Wallet.cash;
        // The button that completes the next order appears at the same position, but further quick clicks must not click it.
        var button = App.Center(screen.SpeedupButton.Rect);
        for (int i = 0; i < 4; i++)
        {
            App.Click(button);
            App.Advance(.05f);
        }
        App.Advance(2);
        Assert.Equal((false, 0), (ArchitectureBureau.InstanceReadonly.IsCooldown, ArchitectureBureau.InstanceReadonly.completed));
        Assert.InRange(Wallet.cash, 0, cash - 1);
        Assert.False(BureauOrderScreen.HasNewOrder);
    }

    [Fact]
    public void LastOrderOfASeriesOpensWilliamsChest()
    {
        GrowTown();
        App.Await(new SkipToLastOrder().WaitForServerApprove());
        Find("bureauDesk").Tap();
        App.Advance(1);
        var screen = (BureauOrderScreen)Top;
        App.Click(screen.CompleteButton.Rect);
        App.Until(() => Shows(screen.ProgressView, "bureauCycleChestOpen"));
        App.Until(() => Top is AwardsScreen { Locked: false });
        Assert.True(Shows(Top, "william"));
        Assert.Null(Top.Object.GetBelow<Ribbon>());
        App.Click(((AwardsScreen)Top).CollectButton.Rect);
        App.Until(() => Top == screen && !screen.Locked);
        Assert.True(Shows(screen.ProgressView, "bureauCycleChest"));

        static bool Shows(UIComponent container, string picture) => container.Object.AllBelow<Image>().ToArray().Any(image => image.Sprite?.Name == picture);
    }

    /// <summary>The question about missing items closes just before the series of orders ends, the one about skipping the pause when the pause ends.</summary>
    /// <param name="isCovered">Whether the bank's screen is open in front of the first question when that must close.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void QuestionsAboutPaymentsCloseWhenTheTimeIsUp(bool isCovered)
    {
        GrowTown();
        Game.RestartLater(Duration.Zero, wallet => wallet.items.Clear());
        Find("bureauDesk").Tap();
        App.Advance(1);
        var screen = (BureauOrderScreen)Top;
        App.Click(screen.CompleteButton.Rect);
        App.Until(() => Top is NotEnoughResourcesPopup);
        if (isCovered)
            App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Cash));
        Game.GoTo(ArchitectureBureau.InstanceReadonly.endTime - new Duration(1));
        App.Advance(1);
        if (isCovered)
            Top.Close();
        App.Until(() => Top == screen);

        Game.GoTo(ArchitectureBureau.InstanceReadonly.endTime + new Duration(1));
        App.Await(new Status.UpdateCashConfirmSettings { cashSpendConfirm = true }.WaitForServerApprove());
        App.Until(() => screen.SpeedupButton.IsRunning);
        App.Advance(1);
        App.Click(screen.SpeedupButton.Rect);
        App.Until(() => Top is ApprovePurchaseScreen);
        int cash = Wallet.cash;
        Game.GoTo(ArchitectureBureau.InstanceReadonly.CooldownTime + new Duration(1));
        App.Until(() => Top == screen && screen.CompleteButton.IsRunning);
        Assert.Equal((cash, false), (Wallet.cash, screen.SpeedupButton.IsRunning));
    }

    /// <summary>After the pause between two series of orders, the button that completes an order appears exactly where the speedup button was.</summary>
    [Fact]
    public void ClickJustAfterThePauseCompletesNoOrder()
    {
        GrowTown();
        Game.GoTo(ArchitectureBureau.InstanceReadonly.endTime + new Duration(1));
        Find("bureauDesk").Tap();
        App.Advance(1);
        var screen = (BureauOrderScreen)Top;
        var button = App.Center(screen.SpeedupButton.Rect);
        Game.GoTo(ArchitectureBureau.InstanceReadonly.CooldownTime + new Duration(1));
        App.Until(() => screen.CompleteButton.Object.IsLive);
        App.Click(button);
        App.Advance(1);
        Assert.Equal(0, ArchitectureBureau.InstanceReadonly.completed);
        App.Click(button);
        App.Advance(1);
        Assert.Equal(1, ArchitectureBureau.InstanceReadonly.completed);
    }

    [Fact]
    public void DeskShowsThePauseEvenIfTheTownChangesWhenItBegins()
    {
        GrowTown();
        Find("bureauDesk").Tap();
        App.Advance(1);
        Game.GoTo(ArchitectureBureau.InstanceReadonly.endTime);
        PlayerCity.InstanceReadonly.NotifyChanges();
        Game.GoTo(ArchitectureBureau.InstanceReadonly.endTime + new Duration(1));
        App.Advance(1);
        Assert.True(((BureauOrderScreen)Top).SpeedupButton.IsRunning);
    }

    [Fact]
    public void BureauReceivedAsAGiftHasOrdersImmediately()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 26, build: city => city.lastDistrict = 6);
        App.Await(new GiveBureau().WaitForServerApprove());
        App.Advance(1);
        Assert.True(Find("bureauDesk").ui.GetEntityTooltip<BureauDeskTooltip>()!.Shown);
    }

    [Fact]
    public void DeskLeadsToTheBureauUntilItIsBuilt()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 14, build: city => city.lastDistrict = 3);
        Assert.False(MainScreen.Instance!.Object.GetBelow<BureauOrderButton>(inactive: true)!.Object.Active);
        Find("bureauDesk").Tap();
        App.Advance(1);
        Assert.Same(Find("bureau"), ((UnlockBuildingScreen)Top).Building);
    }

    static CityBuildingBehaviour Find(string name) => WorldController.Instance!.Home!.PlayerCity.GetSlot<CityBuildingBehaviour>(name);

    /// <summary>Restarts the game with a bureau, and with plenty of items, coins, diamonds and silver compasses.</summary>
    void GrowTown()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 26;
            wallet.currency[CurrencyType.Money].Award(50000, info: null);
            wallet.currency[CurrencyType.Cash].Award(5000, info: null);
            foreach (var item in GameData.All<ItemData>())
                wallet.items[item.itemId] = 60;
            wallet.storage = 60 * GameData.All<ItemData>().Count();
            wallet.items[Data.silverCompass.itemId] = 50;
        }, people: 300, build: city => city.lastDistrict = 6);
        for (int step = 0; step < 2; step++)
        {
            new PlayerCity.UpgradeBuilding { sceneId = Find("bureau").sceneId }.Run();
            App.Advance(.2f);
            Game.RestartLater(Duration.Days(2));
        }
    }

    sealed class SkipToLastOrder : Module<ArchitectureBureau>.Request
    {
        protected override void Process(ArchitectureBureau bureau) => bureau.completed = bureau.targetCount - 1;
    }

    sealed class GiveBureau : Module<PlayerCity>.Request
    {
        protected override void Process(PlayerCity city) => city.slots[Data.needCitySlot]!.BuildInitial(1);
    }
}
