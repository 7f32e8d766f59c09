using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Gui.Story;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

public sealed class CounterTests
{
    /// <summary>A harvest of many fields changes the inventory dozens of times, but the counter needs only one update.</summary>
    [Fact]
    public void CounterUpdatesOncePerFrame()
    {
        using var game = new StartedGame();
        var counter = MainScreen.Instance!.Object.AddChild(new Probe());
        game.App.Frames(2);
        var good = GameData.All<ItemData>().First(item => Inventory.InstanceReadonly.Count(item.itemId) > 5);
        int money = Inventory.InstanceReadonly.money;
        counter.Updates = 0;
        for (int i = 0; i < 5; i++)
        {
            new Inventory.SellItems { item = good, amount = 1 }.Run();
            using (new FakeStack(ItemStack.Money(1)).Fly())
            {
            }
        }
        Assert.Equal(money + 5 * good.moneyCount, Inventory.InstanceReadonly.money);
        game.App.Frames();
        Assert.Equal(1, counter.Updates);
        game.App.Frames();
        Assert.Equal(1, counter.Updates);
    }

    [Fact]
    public void CountersShowWhatThePlayerHas()
    {
        using var game = new StartedGame();
        game.App.Await(new ChangeInventory
        {
            stacks = [ItemStack.Money(7), ItemStack.Cash(5), ItemStack.Item(GameData.All<ItemData>().First(), 3), ItemStack.Experience(1)]
        }.WaitForServerApprove());
        game.App.Advance(1);
        var (main, wallet) = (MainScreen.Instance!, Inventory.InstanceReadonly);
        UIComponent[] counters = [main.Part<MoneyCount>(), main.Part<CashCount>(), main.Part<StorageCount>()];
        Assert.Equal(
            [$"{wallet.money:N0}", $"{wallet.cash:N0}", $"{wallet.storage}/{wallet.storageLimit}"],
            counters.Select(part => part.Object.GetBelow<Counter>()!.Text));
        Assert.Equal($"{wallet.experience:N0} / {wallet.MaxExperienceAtCurrentLevel:N0}", main.Object.GetBelow<ExpView>()!.Object.GetBelow<Bar>()!.Text);
    }

    /// <summary>The market has its own counters, which replace those of the main screen while it is open.</summary>
    [Fact]
    public void CoinsAndDiamondsAreVisibleAgainAfterTheMarketCloses()
    {
        using var game = new StartedGame();
        game.App.Await(ScreenController.Screen<MarketScreen>().Show());
        game.App.Advance(1);
        Assert.Equal([0, 0], GetVisibility());
        game.App.Await(ScreenController.Instance.CloseAllScreens());
        game.App.Advance(1);
        Assert.Equal([1, 1], GetVisibility());

        static float[] GetVisibility() =>
        [
            .. ((UIComponent[])[MainScreen.Instance!.Part<MoneyCount>(), MainScreen.Instance.Part<CashCount>()])
                .Select(counter => counter.Object.GetBelow<Counter>(inactive: true)!.Object.Get<CanvasGroup>()!.Alpha)
        ];
    }

    [Fact]
    public void EventIconsNeverCoverTheTools()
    {
        using var game = new StartedGame();
        var (events, tools) = (MainScreen.Instance!.Events, MainScreen.Instance.Tools);
        for (int i = 0; i < 7; i++)
            events.Object.AddChild(new Panel { Rect = { Size = new(130, 150) } });
        game.App.Frames(2);
        Assert.True(events.Rect.ScreenAt(0, 0).Y > tools.Rect.ScreenAt(0, 1).Y);
        Assert.True(events.Rect.Width > 260);
    }

    /// <summary>The player may want to click either the reward or the button behind it.</summary>
    [Fact]
    public void ClickOnARewardAlsoClicksTheButtonBehindIt()
    {
        using var game = new StartedGame();
        var screen = MainScreen.Instance!;
        DropSystem.Drop([ItemStack.Money(5)], screen.Rect.ScreenAt(.5f, .5f), screen, waitDelay: 60);
        game.App.Advance(1);
        var reward = screen.Object.GetBelow<DropItemView>()!.Rect;
        bool isClicked = false;
        var below = screen.Object.AddChild(new Kit.BlockButton(Kit.Tone.Leaf)
        {
            Rect = { Anchor = reward.Anchor, Position = reward.Position, Size = new(200) },
            Clicked = () => isClicked = true
        });
        below.Object.SiblingIndex = 0;
        game.App.Frames();
        game.App.Click(reward.ScreenAt(.5f, .5f));
        Assert.True(isClicked);
        game.App.Advance(1.5f);
        Assert.False(DropSystem.Active);
    }

    /// <summary>Three progress widgets must appear, but there is only room for two at a time.</summary>
    [Fact]
    public void GoalsWithoutRoomAppearAfterTheOthers()
    {
        using var game = new StartedGame();
        var widgets = ProgressWidgets.Instance!;
        int[] Shown() => [.. widgets.Shown.Cast<Goal>().Select(goal => goal.Id)];

        DropSystem.Drop([ItemStack.Item(GameData.All<ItemData>().First(), 1)], default(Vector3), skipWaiting: true);
        foreach (int id in (int[])[1, 2, 1, 3])
            widgets.AddWidget(new Goal(id), tryShowWidgets: false);
        Assert.Empty(Shown());
        // The progress widgets wait until the dropped item leaves for its counter.
        game.App.Until(() => Shown().Length == 2);
        Assert.Equal([1, 2], Shown());
        widgets.AddWidget(new Goal(2), tryShowWidgets: true);
        game.App.Until(() => Shown() is [3]);
        game.App.Until(() => Shown().Length == 0);

        widgets.AddWidget(new Goal(4), tryShowWidgets: false);
        widgets.ClearWidgetsOfType<Goal>();
        widgets.AddWidget(new Goal(5), tryShowWidgets: true);
        Assert.Equal([5], Shown());
    }

    /// <summary>Progress widgets are drawn in front of the open screen, so they must find a free position there.</summary>
    /// <param name="seconds">The time between the opening of the screen and the appearance of the widget.</param>
    [Theory]
    [InlineData(0), InlineData(1)]
    public void GoalsDontCoverTheTitleOfAScreen(float seconds)
    {
        using var game = new StartedGame();
        var opening = ScreenController.Screen<ShopScreen>().Show();
        game.App.Until(() => ScreenController.Instance.Peek() is ShopScreen { active: true });
        game.App.Advance(seconds);
        ProgressWidgets.Instance!.AddWidget(new Goal(1), tryShowWidgets: true);
        DropSystem.Drop([ItemStack.SpecialItem(GlobalConfigs.Instance.items.ruby, 1)], default, ScreenController.Instance.Peek()!, skipWaiting: true);
        game.App.Await(opening);
        game.App.Advance(.5f);
        var bar = ProgressWidgets.Instance.Object.AllBelow<ProgressWidgetView>().ToArray().Single(view => view.Data != null).Rect;
        Assert.False(ScreenController.Instance.Peek()!.Object.GetBelow<Kit.TitleBoard>()!.Rect.In(bar).Overlaps(bar.Local));
        Assert.InRange(bar.ScreenAt(0, 1).Y, 0, 720);
        // The counter for the flying ruby has appeared in the same frame as the progress widget. They must not overlap.
        Assert.False(Assert.Single(ProgressWidgets.Instance.Object.AllBelow<ResourceCount>().ToArray()).Rect.In(bar).Overlaps(bar.Local));

        // After the screen has closed, the progress widget must not cover the barn's counter on the main screen.
        ScreenController.Instance.Peek()!.Close();
        game.App.Advance(.6f);
        Assert.False(MainScreen.Instance!.Part<StorageCount>().Rect.In(bar).Overlaps(bar.Local));
    }

    public static TheoryData<string> Screens => [.. Openings.Keys];

    static readonly Dictionary<string, Func<Task>> Openings = new()
    {
        ["the journal"] = () => ScreenController.Screen<StoryScreen>().Show(),
        ["the desk's compasses"] = () => ScreenController.Screen<BureauOrderScreen>().Show(),
        ["the captain's words"] = () => ScreenController.Screen<CargoportScreen>().Show(),
        ["the flags that were won"] = () => ScreenController.Screen<PlaneMiniGameWinScreen>().Show(new AirPlaneMiniGame.RaceDataWrapper { score = 22 }),
    };

    [Theory]
    [MemberData(nameof(Screens))]
    public void GoalsAndCountersDontCoverMarkedPartsOfAScreen(string screen)
    {
        using var game = new StartedGame();
        game.App.Resize(960, 720);
        game.App.Await(Openings[screen]());
        game.App.Advance(1);
        ProgressWidgets.Instance!.AddWidget(new Goal(1), tryShowWidgets: true);
        ItemStack[] rewards =
        [
            ItemStack.Money(5),
            ItemStack.SpecialItem(GlobalConfigs.Instance.items.ruby, 1),
            ItemStack.Item(GlobalConfigs.Instance.items.wheat!, 1)
        ];
        DropSystem.Drop(rewards, default, ScreenController.Instance.Peek()!, skipWaiting: true);
        game.App.Advance(.5f);

        UIRect[] passing = [.. ProgressWidgets.Instance.Children.Where(part => part.Active).Select(part => part.Rect)];
        Assert.NotEmpty(passing);
        foreach (var sight in ScreenController.Instance.Peek()!.Object.AllBelow<Kit.KeptClear>().ToArray())
            Assert.DoesNotContain(passing, counter => sight.Object.Rect.In(counter).Overlaps(counter.Local));
    }

    [Fact]
    public void RareItemsHaveACounterOnlyWhileTheyArrive()
    {
        using var game = new StartedGame();
        var ruby = ItemStack.SpecialItem(GlobalConfigs.Instance.items.ruby, 10);
        TemporaryCount[] Shown() => [.. MainScreen.Instance!.Object.AllBelow<TemporaryCount>().ToArray()];

        DropSystem.Drop([ruby, ruby], default(Vector3), waitDelay: .1f);
        game.App.Frames(2);
        Assert.True(Assert.Single(Shown()).IsTarget(ruby));
        game.App.Await(DropSystem.WaitComplete());
        Assert.Single(Shown());
        game.App.Until(() => Shown().Length == 0);
    }

    /// <summary>While a reward flies, its counter appears above the open screen. A click on the counter must reach the button behind it.</summary>
    [Fact]
    public void TemporaryCounterIgnoresClicks()
    {
        using var game = new StartedGame();
        var counter = (ResourceCount)ProgressWidgets.Instance!.PlaceCounter(ItemStack.Money(1))!;
        counter.StartFly(ItemStack.Money(1));
        game.App.Advance(.5f);
        var found = new List<SceneObject>();
        App.Pointers.Find(game.App.Center(counter.Rect), found);
        Assert.True(counter.Object.IsLive);
        Assert.DoesNotContain(found, part => part.IsBelow(counter.Object));
    }

    /// <summary>While a reward flies, its counter appears above the open screen. This counter must not stay visible above the farm.</summary>
    [Fact]
    public void TemporaryCounterDisappearsIfItsScreenClosesEarly()
    {
        using var game = new StartedGame();
        var ruby = ItemStack.SpecialItem(GlobalConfigs.Instance.items.ruby, 10);
        ResourceCount[] Shown() => [.. ProgressWidgets.Instance!.Object.AllBelow<ResourceCount>().ToArray()];

        game.App.Await(ScreenController.Screen<ShopScreen>().Show());
        DropSystem.Drop([ruby], default(Vector3), skipWaiting: true);
        game.App.Until(() => Shown().Length == 1);
        game.App.Await(ScreenController.Instance.CloseAllScreens());
        game.App.Until(() => !DropSystem.Active);
        game.App.Advance(3);
        Assert.Empty(Shown());
    }

    /// <summary>The player closes William's desk while compasses fly to their counter.</summary>
    [Fact]
    public void InterruptedCounterIsHiddenWhenItsScreenOpensAgain()
    {
        using var game = new StartedGame();
        game.App.Await(ScreenController.Screen<BureauOrderScreen>().Show());
        var screen = ScreenController.Instance.Peek()!;
        ResourceCount[] Shown() => [.. screen.Object.AllBelow<ResourceCount>().ToArray()];
        DropSystem.Drop([ItemStack.SpecialItem(ArchitectureBureauData.Instance.silverCompass, 5)], screen.Rect.ScreenAt(.5f, .5f), screen, skipWaiting: true);
        game.App.Until(() => Shown().Length == 1);
        game.App.Advance(.3f);
        game.App.Await(ScreenController.Instance.CloseAllScreens());
        game.App.Advance(3);
        game.App.Await(ScreenController.Screen<BureauOrderScreen>().Show());
        Assert.Empty(Shown());
    }

    sealed class Probe : ProfileWidget<Inventory>
    {
        public int Updates { get; set; }

        protected override void UpdateData() => Updates++;
    }

    /// <summary>The data of a progress widget.</summary>
    sealed class Goal(int id) : ProgressWidgetData
    {
        public int Id => id;

        public override ProgressType Type => ProgressType.SeasonPass;
        public override int CurrentProgress => id;
        public override int TotalProgress => 10;

        public override bool Equals(ProgressWidgetData other) => other is Goal goal && goal.Id == id;
    }
}
