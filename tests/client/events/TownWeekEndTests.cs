using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Gui.Spending;

namespace Corvane.Client.Tests;

/// <summary>Ends the town week in many situations. The player must always get back to the main screen without paying.</summary>
public sealed class TownWeekEndTests : EventEndTests
{
    /// <summary>A number of points that is enough for the first award of the last article.</summary>
    const int PointsForAnAward = 60;

    public TownWeekEndTests() : base(new(events: true, frameTime: .1f))
    {
        foreach (var data in GameData.All<EventData>())
            data.enabled.settingsEnabled = data is CoreEventPromoData;
        // The newspaper opens automatically, because the player hasn't seen its last article yet.
        var week = GameData.All<CoreEventPromoData>().Single().NearestSchedule;
        Game.RestartLater(week.EndTime.TimeLeft - Duration.Hours(3), wallet => wallet.level = 16);
        App.Until(() => Top is ArticlesScreen);
        App.Advance(2);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
    }

    private protected override Timestamp End => CoreEventPromoBehaviour.Current!.TimeRange!.Value.end;

    private protected override bool IsEndShown => Top is ArticlesEndScreen;

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsWhileThePlayerIsOnTheFarm(int secondsPastEnd) => EndEventAndCheck(secondsPastEnd);

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsWhileThePlayerIsOnAnExpedition(int secondsPastEnd)
    {
        App.Click(MainScreen.Instance!.Part<JourneyButton>().Target.Rect);
        App.Until(() => WorldController.Instance is { CurrentScene: ExpeditionScene });
        Game.SkipScene();
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeTheNewspaperOpens(int secondsPastEnd) =>
        EndEventAndCheck(secondsPastEnd, nextClick: MainScreen.Instance!.EventList.Elements<EventIconView>().Single().Rect);

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsWhileTheNewspaperIsOpen(int secondsPastEnd)
    {
        OpenNewspaper();
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsWhileThePlayerReadsTheRules(int secondsPastEnd)
    {
        OpenNewspaper();
        ScreenController.Screen<ArticlesTipScreen>().Show().Forget();
        App.Until(() => Top is ArticlesTipScreen { Locked: false });
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsDuringTheTutorialAboutTheNewspaper(int secondsPastEnd)
    {
        App.Await(new ForgetTutorial { id = TutorialId.CoreEventMain }.WaitForServerApprove());
        CoreEventPromoBehaviour.Current!.AutoTask().Forget();
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.CoreEventMain));
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeTheTasksOpen(int secondsPastEnd) => EndEventAndCheck(secondsPastEnd, nextClick: FindTasksButton());

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeThePlayerIsLedToATask(int secondsPastEnd) => EndEventAndCheck(secondsPastEnd, nextClick: FindTask());

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsWhileThePlayerIsBeingLedToATask(int secondsPastEnd)
    {
        App.Click(FindTask());
        App.Until(() => TutorialSystem.active && Top is MainScreen);
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeTheNewspaperGivesAnAward(int secondsPastEnd)
    {
        OpenNewspaperWithAnAward();
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsWhileAnAwardIsShown(int secondsPastEnd)
    {
        OpenNewspaperWithAnAward();
        App.Until(() => Top is SuccessBuyScreen { Locked: false });
        EndEventAndCheck(secondsPastEnd);
    }

    /// <summary>Leads the player towards the main screen: leaves another scene, continues a tutorial or closes the order board.</summary>
    /// <returns>Whether it did one of these.</returns>
    private protected override bool TryGoOn()
    {
        if (WorldController.Instance is { IsAtHome: false } world)
            App.Await(world.ChangeSceneToHome());
        else if (TutorialSystem.active && Top is MainScreen)
            App.Click(new Vector2(640, 360));
        else if (Top is OrderBoardScreen)
            App.Press(Key.Escape);
        else
            return false;
        return true;
    }

    /// <summary>Opens the newspaper, and waits until it has turned to the article of the day.</summary>
    ArticlesScreen OpenNewspaper()
    {
        CoreEventPromoBehaviour.Current!.AutoTask().Forget();
        App.Until(() => Top is ArticlesScreen { Locked: false });
        App.Advance(3);
        return (ArticlesScreen)Top;
    }

    /// <summary>Opens the newspaper, which then gives the player an award a moment later.</summary>
    void OpenNewspaperWithAnAward()
    {
        App.Await(new AddTownWeekPoints { points = PointsForAnAward }.WaitForServerApprove());
        CoreEventPromoBehaviour.Current!.AutoTask().Forget();
        App.Until(() => Top is ArticlesScreen { active: true });
    }

    /// <summary>Opens the newspaper, and returns the button that opens the tasks of its last article.</summary>
    UIRect FindTasksButton() => OpenNewspaper().StagesList[^1].TasksButton!.Rect;

    /// <summary>Opens the tasks, and returns the button that leads the player to the first of them.</summary>
    UIRect FindTask()
    {
        App.Click(FindTasksButton());
        return WaitFor<ArticlesTasksScreen>().Tasks.First().ShowButton!.Rect;
    }
}
