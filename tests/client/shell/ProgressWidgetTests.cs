using Corvane.Gui.Games;
using Corvane.Gui.Story;
using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Tests the bars that briefly show the progress of goals above all screens.</summary>
public sealed class ProgressWidgetTests : GameTests
{
    /// <summary>The functions that open the screens to test, by the most important part that must stay visible there.</summary>
    static readonly Dictionary<string, Func<Task>> Openings = new()
    {
        ["title of the journal"] = () => ScreenController.Screen<StoryScreen>().Show(),
        ["compasses at William's desk"] = () => ScreenController.Screen<BureauOrderScreen>().Show(),
        ["speech of the captain in the port"] = () => ScreenController.Screen<CargoportScreen>().Show(),
        ["score of a river race"] = () => ScreenController.Screen<PlaneMiniGameWinScreen>().Show(new AirPlaneMiniGame.RaceDataWrapper { score = 22 }),
    };

    public static TheoryData<string> MarkedParts => [.. Openings.Keys];

    static ProgressWidgets Widgets => ProgressWidgets.Instance!;

    /// <summary>The ids of the visible goals.</summary>
    static int[] Shown => [.. Widgets.Shown.Cast<Goal>().Select(goal => goal.Id)];

    /// <summary>The bar of the only visible goal.</summary>
    static UIRect GoalBar => Widgets.Object.AllBelow<ProgressWidgetView>().ToArray().Single(view => view.Data != null).Rect;

    /// <summary>Three goals must appear, but there is only room for two at a time.</summary>
    [Fact]
    public void GoalsWithoutRoomAppearAfterTheOthers()
    {
        DropSystem.Drop([ItemStack.Item(GameData.All<ItemData>().First(), 1)], default(Vector3), skipWaiting: true);
        // The second goal with the id 1 counts as the same goal.
        foreach (int id in (int[])[1, 2, 1, 3])
            Widgets.AddWidget(new Goal(id), tryShowWidgets: false);
        Assert.Empty(Shown);
        // The goals wait until the dropped item leaves for its counter.
        App.Until(() => Shown.Length == 2);
        Assert.Equal([1, 2], Shown);
        Widgets.AddWidget(new Goal(2), tryShowWidgets: true);
        App.Until(() => Shown is [3]);
        App.Until(() => Shown.Length == 0);
    }

    [Fact]
    public void GoalCanBeRemovedBeforeItAppears()
    {
        Widgets.AddWidget(new Goal(1), tryShowWidgets: false);
        Widgets.ClearWidgetsOfType<Goal>();
        Widgets.AddWidget(new Goal(2), tryShowWidgets: true);
        Assert.Equal([2], Shown);
    }

    /// <summary>Goals are drawn in front of the open screen, so they must find a free position there.</summary>
    /// <param name="seconds">The time between the opening of the screen and the appearance of the goal.</param>
    [Theory]
    [InlineData(0), InlineData(1)]
    public void GoalsDontCoverTheTitleOfAScreen(float seconds)
    {
        ShowGoalInShop(seconds);
        AssertDontOverlap(GoalBar, Top.Object.GetBelow<TitleBoard>()!.Rect);
        // The bar must not move out of the window instead.
        Assert.InRange(GoalBar.ScreenAt(0, 1).Y, 0, Engine.App.Window.Size.Y);
    }

    /// <summary>The counter for a flying ruby appears in the same frame as the goal.</summary>
    /// <inheritdoc cref="GoalsDontCoverTheTitleOfAScreen"/>
    [Theory]
    [InlineData(0), InlineData(1)]
    public void GoalsAndCountersDontCoverEachOther(float seconds)
    {
        ShowGoalInShop(seconds);
        AssertDontOverlap(GoalBar, Assert.Single(Widgets.Object.AllBelow<ResourceCount>().ToArray()).Rect);
    }

    /// <summary>The bar finds a free position in front of the shop. On the main screen, the barn's counter can be at that position.</summary>
    /// <inheritdoc cref="GoalsDontCoverTheTitleOfAScreen"/>
    [Theory]
    [InlineData(0), InlineData(1)]
    public void GoalsMakeRoomForTheBarnsCounterWhenTheScreenCloses(float seconds)
    {
        ShowGoalInShop(seconds);
        Top.Close();
        // The goal is visible for at least three seconds.
        App.Advance(.6f);
        AssertDontOverlap(GoalBar, MainScreen.Instance!.Part<StorageCount>().Rect);
    }

    [Theory]
    [MemberData(nameof(MarkedParts))]
    public void GoalsAndCountersDontCoverMarkedPartsOfAScreen(string part)
    {
        // In a narrow window, there is less space.
        App.Resize(960, 720);
        App.Await(Openings[part]());
        App.Advance(1);
        Widgets.AddWidget(new Goal(1), tryShowWidgets: true);
        ItemStack[] rewards =
        [
            ItemStack.Money(5),
            ItemStack.SpecialItem(GlobalConfigs.Instance.items.ruby, 1),
            ItemStack.Item(GlobalConfigs.Instance.items.wheat!, 1)
        ];
        DropSystem.Drop(rewards, default, Top, skipWaiting: true);
        App.Advance(.5f);

        UIRect[] inFront = [.. Widgets.Children.Where(widget => widget.Active).Select(widget => widget.Rect)];
        var markedParts = Top.Object.AllBelow<KeptClear>().ToArray();
        Assert.NotEmpty(inFront);
        Assert.NotEmpty(markedParts);
        foreach (var marked in markedParts)
            Assert.All(inFront, widget => AssertDontOverlap(widget, marked.Object.Rect));
    }

    /// <summary>Opens the shop. Shows a goal in front of it, and lets a ruby fly to a counter there.</summary>
    /// <param name="seconds">The time between the opening of the shop and the appearance of the goal.</param>
    void ShowGoalInShop(float seconds)
    {
        var opening = ScreenController.Screen<ShopScreen>().Show();
        App.Until(() => Top is ShopScreen { active: true });
        App.Advance(seconds);
        Widgets.AddWidget(new Goal(1), tryShowWidgets: true);
        DropSystem.Drop([ItemStack.SpecialItem(GlobalConfigs.Instance.items.ruby, 1)], default, Top, skipWaiting: true);
        // The shop has its final position when it has opened.
        App.Await(opening);
        App.Advance(.5f);
    }

    static void AssertDontOverlap(UIRect first, UIRect second) => Assert.False(second.In(first).Overlaps(first.Local));

    sealed class Goal(int id) : ProgressWidgetData
    {
        public int Id => id;

        public override ProgressType Type => ProgressType.SeasonPass;
        public override int CurrentProgress => id;
        public override int TotalProgress => 10;

        public override bool Equals(ProgressWidgetData other) => other is Goal goal && goal.Id == id;
    }
}
