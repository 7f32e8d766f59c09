using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Plays the town week with real clicks: its newspaper, which opens each day, and the awards in it.</summary>
public sealed class TownWeekTests : TownWeekGameTests
{
    [Fact]
    public void NewspaperOpensEachDayAndGivesItsAwardsOnce()
    {
        VisitBeforeTheTownWeek();
        FollowATaskOnTheFirstDay();
        CloseTheNewspaperBeforeItGivesAnAward();
        CollectTheAwardOnTheNextVisit();
        LetTheDayEndWhileTheNewspaperIsOpen();
        EarnAnAwardOnTheThirdDay();
        CollectTheAwardAfterTheTownWeek();
    }

    /// <summary>The golden point from the previous visit is still flying to the progress bar when the newspaper opens again.</summary>
    [Fact]
    public void ReopenedNewspaperGivesTheNextAward()
    {
        RestartInTownWeek(Duration.Hours(1));
        App.Until(() => Top is ArticlesScreen);
        App.Advance(2);
        ReopenAndTakeNextAward();
        ReopenAndTakeNextAward();
    }

    /// <summary>The icon must change even while nothing may open automatically, so that the newspaper of the new day has to wait.</summary>
    [Fact]
    public void IconChangesWithTheDay()
    {
        StartTownWeek();
        using var quiet = AutoScreenSystem.Lock();
        // Without an icon of its own, a day has that of the event's points.
        Data.dayData[2].icon = new();
        var shown = new List<string>();
        foreach (var _ in Data.dayData)
        {
            App.Advance(1);
            shown.Add(Icon!.Object.GetBelow<Image>()!.Sprite!.Name);
            Game.GoTo(Timestamp.Now + Duration.Days(1));
        }
        Assert.Equal(["wheat", "cow", "newsLine", "beet", "ship1", "hammer", "scooter"], shown);
    }

    /// <summary>The town week has been announced but hasn't started, so the newspaper has no icon yet.</summary>
    void VisitBeforeTheTownWeek()
    {
        RestartInTownWeek(-Duration.Hours(5));
        App.Until(() => Progress != null);
        App.Advance(3);
        Assert.Null(Icon);
        Assert.IsType<MainScreen>(Top);
    }

    /// <summary>The newspaper opens automatically. From its list of tasks, the player goes to one of them.</summary>
    void FollowATaskOnTheFirstDay()
    {
        Game.RestartLater(Duration.Hours(6));
        App.Click(WaitFor<ArticlesScreen>().StagesList[0].TasksButton!.Rect);
        App.Click(WaitFor<ArticlesTasksScreen>().Tasks.First().ShowButton!.Rect);
        App.Until(() => TutorialSystem.active && Top is MainScreen);
        App.Advance(2);
        // A tutorial's arrow points at what the task needs, until the player clicks.
        App.Click(new Vector2(640, 360));
        App.Until(() => !TutorialSystem.active);
        App.Await(ScreenController.Instance.CloseAllScreens());
    }

    /// <summary>The newspaper gives an award a moment after it has opened. If the player closes it immediately, the award waits for the next visit.</summary>
    void CloseTheNewspaperBeforeItGivesAnAward()
    {
        var award = GetFirstAward(day: 0);
        int before = Inventory.InstanceReadonly.Count(award);
        AddPoints();
        App.Advance(3);
        App.Click(Icon!.Rect);
        App.Until(() => Top is ArticlesScreen);
        App.Await(ScreenController.Instance.CloseAllScreens());
        // An open newspaper would have given the award in this time.
        App.Advance(8);
        Assert.IsType<MainScreen>(Top);
        Assert.Equal(before, Inventory.InstanceReadonly.Count(award));
    }

    void CollectTheAwardOnTheNextVisit()
    {
        var award = GetFirstAward(day: 0);
        int before = Inventory.InstanceReadonly.Count(award);
        App.Click(Icon!.Rect);
        App.Until(() => Top is SuccessBuyScreen);
        Assert.Equal(before + award.amount, Inventory.InstanceReadonly.Count(award));
        App.Advance(1);
        App.Click(Top.Rect);
        App.Until(() => Top is ArticlesScreen);
        // The award has also brought the first of many golden points. It flies to the progress bar.
        App.Advance(3);
        Assert.InRange(((ArticlesScreen)Top).GlobalProgressBar.Value, .01f, .2f);
        App.Await(ScreenController.Instance.CloseAllScreens());
    }

    /// <summary>At the end of the day, the open newspaper closes, and opens again with the next article.</summary>
    void LetTheDayEndWhileTheNewspaperIsOpen()
    {
        Game.RestartLater(Progress!.CurrentArticleEnd.TimeLeft - Duration.Seconds(5));
        App.Advance(2);
        App.Click(Icon!.Rect);
        App.Until(() => Top is ArticlesScreen);
        App.Advance(2);
        bool hasClosed = false;
        EventManager.Instance.AddHandler<ScreenController.ScreenClose>(_ => hasClosed = true);
        Game.Pass(Duration.Seconds(10));
        App.Until(() => hasClosed);
        WaitOnNewDay(() => Top is ArticlesScreen { active: true });
        App.Advance(1);
        App.Await(ScreenController.Instance.CloseAllScreens());
    }

    void EarnAnAwardOnTheThirdDay()
    {
        Game.RestartLater(Duration.Days(1) + Duration.Minutes(1));
        WaitOnNewDay(() => Top is ArticlesScreen { StagesList: [_, _, { TasksButton: not null }, ..] });
        App.Await(ScreenController.Instance.CloseAllScreens());
        AddPoints();
    }

    /// <summary>A day after the end of the town week, the newspaper's last page gives the award of the third day. The next event hasn't started yet.</summary>
    void CollectTheAwardAfterTheTownWeek()
    {
        var award = GetFirstAward(day: 2);
        int before = Inventory.InstanceReadonly.Count(award);
        Game.RestartLater(Duration.Days(6));
        WaitOnNewDay(() => Top is ArticlesEndScreen);
        App.Advance(1);
        App.Click(((ArticlesEndScreen)Top).CollectButton.Rect);
        App.Until(() => Progress == null);
        App.Advance(3);
        Assert.Equal(before + award.amount, Inventory.InstanceReadonly.Count(award));
        Assert.Null(Icon);
    }

    /// <summary>Closes the newspaper, earns the next award, and takes it when the newspaper opens automatically.</summary>
    void ReopenAndTakeNextAward()
    {
        App.Await(ScreenController.Instance.CloseAllScreens());
        AddPoints();
        CoreEventPromoBehaviour.Current!.AutoTask().Forget();
        App.Click(WaitFor<SuccessBuyScreen>().Rect);
        App.Until(() => Top is ArticlesScreen);
    }

    /// <summary>Returns what the player gets for the first step of an article.</summary>
    /// <param name="day">The index of the article.</param>
    static ItemStack GetFirstAward(int day) => Data.dayData[day].Awards[0].awards.Single();
}
