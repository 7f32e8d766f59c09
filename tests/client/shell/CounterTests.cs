using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the counters of the main screen.</summary>
public sealed class CounterTests : GameTests
{
    /// <summary>During a harvest, the amount on a counter changes dozens of times, but one update per frame is enough.</summary>
    [Fact]
    public void CounterUpdatesOncePerFrame()
    {
        var counter = MainScreen.Instance!.Object.AddChild(new Probe());
        App.Frames(2);
        var good = GameData.All<ItemData>().First(item => Inventory.InstanceReadonly.Count(item.itemId) > 5);
        int money = Inventory.InstanceReadonly.money;
        counter.Updates = 0;
        for (int i = 0; i < 5; i++)
        {
            new Inventory.SellItems { item = good, amount = 1 }.Run();
            // A coin leaves for the counter, and arrives immediately.
            new FakeStack(ItemStack.Money(1)).Fly().Dispose();
        }
        Assert.Equal(money + 5 * good.moneyCount, Inventory.InstanceReadonly.money);
        App.Frames();
        Assert.Equal(1, counter.Updates);
        App.Frames();
        Assert.Equal(1, counter.Updates);
    }

    [Fact]
    public void CountersShowWhatThePlayerHas()
    {
        App.Await(new ChangeInventory
        {
            stacks = [ItemStack.Money(7), ItemStack.Cash(5), ItemStack.Item(GameData.All<ItemData>().First(), 3), ItemStack.Experience(1)]
        }.WaitForServerApprove());
        App.Advance(1);
        var (main, wallet) = (MainScreen.Instance!, Inventory.InstanceReadonly);
        Assert.Equal($"{wallet.money:N0}", GetText(main.Part<MoneyCount>()));
        Assert.Equal($"{wallet.cash:N0}", GetText(main.Part<CashCount>()));
        Assert.Equal($"{wallet.storage}/{wallet.storageLimit}", GetText(main.Part<StorageCount>()));
        var experience = main.Object.GetBelow<ExpView>()!.Object.GetBelow<Bar>()!;
        Assert.Equal($"{wallet.experience:N0} / {wallet.MaxExperienceAtCurrentLevel:N0}", experience.Text);

        static string GetText(UIComponent counter) => counter.Object.GetBelow<Counter>()!.Text;
    }

    /// <summary>The market has its own counters, which replace those of the main screen while it is open.</summary>
    [Fact]
    public void CoinsAndDiamondsAreVisibleAgainAfterTheMarketCloses()
    {
        App.Await(ScreenController.Screen<MarketScreen>().Show());
        App.Advance(1);
        Assert.Equal((0, 0), GetVisibility());
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
        Assert.Equal((1, 1), GetVisibility());

        static (float Coins, float Diamonds) GetVisibility() =>
            (GetAlpha(MainScreen.Instance!.Part<MoneyCount>()), GetAlpha(MainScreen.Instance.Part<CashCount>()));
        static float GetAlpha(UIComponent counter) => counter.Object.GetBelow<Counter>(inactive: true)!.Object.Get<CanvasGroup>()!.Alpha;
    }

    /// <summary>Counts how often a view of the inventory is updated.</summary>
    sealed class Probe : ProfileWidget<Inventory>
    {
        public int Updates { get; set; }

        protected override void UpdateData() => Updates++;
    }
}
