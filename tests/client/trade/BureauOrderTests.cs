using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the desk of the architecture bureau, where players complete series of orders to earn compasses.</summary>
public sealed class BureauOrderTests : BureauGameTests
{
    static ArchitectureBureau Module => ArchitectureBureau.InstanceReadonly;

    [Fact]
    public void SeriesOfOrdersGivesCompassesAndTheNextOneCostsDiamonds()
    {
        BuildBureau();
        Assert.True(Desk.ui.GetEntityTooltip<BureauDeskTooltip>()!.Shown);
        var screen = OpenDesk();
        CompleteAllOrders(screen);
        TakeCompasses();
        StartNextSeries(screen);
    }

    /// <summary>The coins for the last order fly in front of the button. They must not receive its clicks.</summary>
    [Fact]
    public void FlyingRewardsDontCoverTheButtonForTheNextOrder()
    {
        BuildBureau();
        var screen = OpenDesk();
        App.Click(screen.CompleteButton.Rect);
        App.Until(() => !screen.CompleteButton.Object.IsLive);
        // The experience for the order hasn't reached its counter yet.
        Assert.True(FakeInventory.Experience < Wallet.experience);
        App.Until(() => screen.CompleteButton.Object.IsLive);
        App.Frames(2);
        Assert.DoesNotContain(screen.Object.AllBelow<DropItemView>().ToArray(), icon => icon.Object.Get<CanvasGroup>()!.TakesPointers);
    }

    [Fact]
    public void LastOrderOfASeriesOpensWilliamsChest()
    {
        BuildBureau();
        App.Await(new SkipToLastOrder().WaitForServerApprove());
        var screen = OpenDesk();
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

    [Fact]
    public void BureauReceivedAsAGiftHasOrdersImmediately()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 26, build: city => city.lastDistrict = 6);
        App.Await(new GiveBureau().WaitForServerApprove());
        App.Advance(1);
        Assert.True(Desk.ui.GetEntityTooltip<BureauDeskTooltip>()!.Shown);
    }

    [Fact]
    public void DeskLeadsToTheBureauUntilItIsBuilt()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 14, build: city => city.lastDistrict = 3);
        Assert.False(MainScreen.Instance!.Object.GetBelow<BureauOrderButton>(inactive: true)!.Object.Active);
        Desk.Tap();
        App.Advance(1);
        Assert.Same(Bureau, ((UnlockBuildingScreen)Top).Building);
    }

    /// <summary>Completes all orders of the series. Makes a double click for each of them, which must complete only one.</summary>
    void CompleteAllOrders(BureauOrderScreen screen)
    {
        int orders = Module.targetCount;
        for (int done = 1; done <= orders; done++)
        {
            App.Click(App.Center(screen.CompleteButton.Rect));
            App.Click(App.Center(screen.CompleteButton.Rect));
            App.Advance(3);
            bool showsProgress = screen.ProgressView.Object.AllBelow<Label>().ToArray().Any(label => label.Text == $"{done}/{orders}");
            // The number of completed orders disappears after the last one.
            Assert.Equal(done < orders, showsProgress);
        }
        Assert.True(Module.IsCooldown);
    }

    /// <summary>Collects the compasses from the chest for completing the series.</summary>
    void TakeCompasses()
    {
        // The counter doesn't include the compasses from the chest until they have arrived.
        Assert.Equal(FirstCompasses, FakeInventory.Item(ItemStack.SpecialItem(Data.silverCompass, 1)));
        App.Click(((AwardsScreen)Top).CollectButton.Rect);
        App.Advance(4);
        int reward = Data.ordersReward.rewards.Single(stack => stack.itemId == Data.silverCompass.itemId).amount;
        Assert.Equal(FirstCompasses + reward, Wallet.Count(Data.silverCompass));
        Assert.Equal((Wallet.money, Wallet.storage), (FakeInventory.Money, FakeInventory.Storage));
    }

    /// <summary>Ends the pause between two series with diamonds.</summary>
    void StartNextSeries(BureauOrderScreen screen)
    {
        int cash = Wallet.cash;
        // The button that completes the next order appears at the same position, but further quick clicks must not click it.
        var button = App.Center(screen.SpeedupButton.Rect);
        for (int i = 0; i < 4; i++)
        {
            App.Click(button);
            App.Advance(.05f);
        }
        App.Advance(2);
        Assert.Equal((false, 0), (Module.IsCooldown, Module.completed));
        Assert.InRange(Wallet.cash, 0, cash - 1);
        Assert.False(BureauOrderScreen.HasNewOrder);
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
