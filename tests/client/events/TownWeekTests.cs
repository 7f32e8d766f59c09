using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Plays the town week with real clicks.</summary>
public sealed class TownWeekTests() : GameTests(new(events: true))
{
    static readonly TutorialId[] Tutorials = [TutorialId.CoreEventIntro, TutorialId.CoreEventMain, TutorialId.CoreEventTasks, TutorialId.CoreEventLongTerm];

    static CoreEventPromoData Data => GameData.All<CoreEventPromoData>().Single();
    static CoreEventPromoProgress? Week => (CoreEventPromoProgress?)Promotions.InstanceReadonly.progress[Data];
    static bool IsAboutTheBar =>
        Top is ArticlesScreen screen && TutorialBehaviour.Instance.Targets.Any(target => target == screen.StagesList[0].StageBar?.Object);
    static EventIconView? Icon => MainScreen.Instance!.EventList.Elements<EventIconView>().SingleOrDefault();

    /// <summary>The tutorials explain the icon, the newspaper, the tasks and, when the player has earned an award, the progress bars.</summary>
    [Fact]
    public void TutorialsExplainTheTownWeekStepByStep()
    {
        BeginAnew();
        new TutorialPlayer(App).PlayUntil(() => Tutorial.InstanceReadonly.IsFinished(TutorialId.CoreEventTasks));
        // The last click of the tutorial takes the player to the first task, where an arrow points at what the task needs.
        App.Until(() => TutorialSystem.active && Top is MainScreen);
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
        App.Await(new AddPoints { points = 60 }.WaitForServerApprove());
        App.Await(ScreenController.Instance.CloseAllScreens());
        CoreEventPromoBehaviour.Current!.AutoTask().Forget();
        new TutorialPlayer(App).PlayUntil(() => Tutorial.InstanceReadonly.IsFinished(TutorialId.CoreEventLongTerm));
        Assert.All(Tutorials, id => Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(id)));
    }

    /// <summary>The tutorial shows a tooltip with awards at the progress bar. A click anywhere must end this step and hide the tooltip, too.</summary>
    [Fact]
    public void ClickEndsTheTutorialStepAboutTheProgressBar()
    {
        BeginAnew();
        new TutorialPlayer(App).PlayUntil(() => IsAboutTheBar);
        App.Advance(.5f);
        App.Click(new Vector2(200, 300));
        App.Advance(.1f);
        Assert.False(IsAboutTheBar);
        App.Advance(3);
        var screen = (ArticlesScreen)Top;
        Assert.Equal((0, false), (screen.StagesList[0].StageBar!.Value, screen.RewardTooltip.Object.Active));
    }

    [Fact]
    public void SkippedIntroductionStartsNoFurtherTutorials()
    {
        BeginAnew();
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.CoreEventIntro) && TutorialSystem.currentStep != null);
        TutorialSystem.Skip();
        App.Advance(3);
        Assert.IsType<MainScreen>(Top);
        App.Click(Icon!.Rect);
        App.Until(() => Top is ArticlesScreen);
        App.Advance(2);
        Assert.False(TutorialSystem.active);
    }

    [Fact]
    public void NewspaperTutorialStartsAfterThePlayerReturnsFromTheTasks()
    {
        Game.RestartLater(Data.NearestSchedule.startTime.TimeLeft + Duration.Days(1) + Duration.Hours(1), wallet => wallet.level = 10);
        App.Until(() => Top is ArticlesScreen);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Await(new ForgetTutorial { id = TutorialId.CoreEventMain }.WaitForServerApprove());
        // Makes the newspaper forget which article it has shown last. It now opens with yesterday's article, and then changes to today's.
        ArticlesScreen.StorageData.Data.Reset();
        App.Advance(1);
        App.Click(Icon!.Rect);
        App.Until(() => Top is ArticlesScreen { StagesList: [_, { TasksButton: not null }, ..] });
        App.Advance(.4f);
        App.Click(((ArticlesScreen)Top).StagesList[1].TasksButton!.Rect);
        App.Until(() => Top is ArticlesTasksScreen { Locked: false });
        App.Advance(3);
        Assert.False(TutorialSystem.active);
        App.Press(Key.Escape);
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.CoreEventMain));
    }

    [Fact]
    public void AWeekThatHasEndedIsntIntroduced()
    {
        BeginAnew();
        CoreEventPromoBehaviour.StorageData.Data.introDone = false;
        Game.RestartLater(Duration.Days(7));
        WaitFor(() => Top is ArticlesEndScreen);
        Assert.False(TutorialSystem.active);
    }

    [Fact]
    public void NewspaperOpensEachDayAndGivesItsAwardsOnce()
    {
        Game.RestartLater(Data.NearestSchedule.startTime.TimeLeft - Duration.Hours(5), wallet => wallet.level = 10);
        App.Until(() => Week != null);
        App.Advance(3);
        // The town week has been announced but hasn't started, so the newspaper has no icon yet.
        Assert.Null(Icon);
        Assert.IsType<MainScreen>(Top);

        Game.RestartLater(Duration.Hours(6));
        App.Until(() => Top is ArticlesScreen);
        App.Advance(1);
        App.Click(((ArticlesScreen)Top).StagesList[0].TasksButton!.Rect);
        App.Until(() => Top is ArticlesTasksScreen);
        App.Advance(1);
        App.Click(((ArticlesTasksScreen)Top).Tasks.First().ShowButton!.Rect);
        App.Until(() => TutorialSystem.active && Top is MainScreen);
        App.Advance(2);
        // A tutorial's arrow points at what the task needs, until the player clicks.
        App.Click(new Vector2(640, 360));
        App.Until(() => !TutorialSystem.active);
        App.Await(ScreenController.Instance.CloseAllScreens());

        var feed = GlobalConfigs.Instance.items.feed!;
        int before = Inventory.InstanceReadonly.Count(feed);
        App.Await(new AddPoints { points = 60 }.WaitForServerApprove());
        App.Advance(3);
        // If the player closes the newspaper immediately, its awards wait for the next visit.
        App.Click(Icon!.Rect);
        App.Until(() => Top is ArticlesScreen);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(8);
        Assert.IsType<MainScreen>(Top);
        Assert.Equal(before, Inventory.InstanceReadonly.Count(feed));
        App.Click(Icon!.Rect);
        App.Until(() => Top is SuccessBuyScreen);
        Assert.Equal(before + 8, Inventory.InstanceReadonly.Count(feed));
        App.Advance(1);
        App.Click(Top.Rect);
        App.Until(() => Top is ArticlesScreen);
        App.Advance(3);
        Assert.InRange(((ArticlesScreen)Top).GlobalProgressBar.Value, .01f, .2f);
        App.Await(ScreenController.Instance.CloseAllScreens());

        // When the day ends, the open newspaper closes, and opens again with the next article.
        Game.RestartLater(Week!.CurrentArticleEnd.TimeLeft - Duration.Seconds(5));
        App.Advance(2);
        App.Click(Icon!.Rect);
        App.Until(() => Top is ArticlesScreen);
        App.Advance(2);
        bool isAway = false;
        EventManager.Instance.AddHandler<ScreenController.ScreenClose>(_ => isAway = true);
        Game.Pass(Duration.Seconds(10));
        App.Until(() => isAway);
        WaitFor(() => Top is ArticlesScreen { active: true });
        App.Advance(1);
        App.Await(ScreenController.Instance.CloseAllScreens());

        Game.RestartLater(Duration.Days(1) + Duration.Minutes(1));
        WaitFor(() => Top is ArticlesScreen { StagesList: [_, _, { TasksButton: not null }, ..] });
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Await(new AddPoints { points = 60 }.WaitForServerApprove());
        var plank = GameData.All<ItemData>().Single(item => item.name == "plank");
        int planks = Inventory.InstanceReadonly.Count(plank);

        // On the day after the town week, the next event hasn't started yet.
        Game.RestartLater(Duration.Days(6));
        WaitFor(() => Top is ArticlesEndScreen);
        App.Advance(1);
        App.Click(((ArticlesEndScreen)Top).CollectButton.Rect);
        App.Until(() => Week == null);
        App.Advance(3);
        Assert.Equal(planks + 3, Inventory.InstanceReadonly.Count(plank));
        Assert.Null(Icon);
    }

    /// <summary>The golden point from the previous visit is still flying to the progress bar when the newspaper opens again.</summary>
    [Fact]
    public void ReopenedNewspaperGivesTheNextAward()
    {
        Game.RestartLater(Data.NearestSchedule.startTime.TimeLeft + Duration.Hours(1), wallet => wallet.level = 10);
        App.Until(() => Top is ArticlesScreen);
        App.Advance(2);
        for (int award = 0; award < 2; award++)
        {
            App.Await(ScreenController.Instance.CloseAllScreens());
            App.Await(new AddPoints { points = 60 }.WaitForServerApprove());
            CoreEventPromoBehaviour.Current!.AutoTask().Forget();
            App.Until(() => Top is SuccessBuyScreen);
            App.Advance(1);
            App.Click(Top.Rect);
            App.Until(() => Top is ArticlesScreen);
        }
    }

    /// <summary>The icon must change even while nothing may open automatically, so that the newspaper of the new day has to wait.</summary>
    [Fact]
    public void IconChangesWithTheDay()
    {
        Game.RestartLater(Data.NearestSchedule.startTime.TimeLeft + Duration.Hours(1), wallet => wallet.level = 10);
        App.Until(() => Top is ArticlesScreen);
        App.Await(ScreenController.Instance.CloseAllScreens());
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

    [Fact]
    public void WorkshopTaskLeadsToTheWorkshopOrTheShop()
    {
        var bakery = Game.BuildBakery();
        var day = new CoreEventRecycleDayData { targetRecipes = bakery.Recipes!.data };
        Assert.Same(bakery, ArticleTasks.Find(day, CoreEventDayData.DayType.Recycle));
        // The player doesn't have the building for this task, but the shop sells it.
        day = GameData.All<CoreEventRecycleDayData>().Single();
        Assert.Null(ArticleTasks.Find(day, CoreEventDayData.DayType.Recycle));
        Assert.Equal("sugarFactory", ArticleTasks.FindOffer(day, CoreEventDayData.DayType.Recycle)?.name);
    }

    [Fact]
    public void EachAvailableTaskSaysHowManyPointsItGives()
    {
        Game.RestartLater(Data.NearestSchedule.startTime.TimeLeft + Duration.Hours(1), wallet => wallet.level = 10);
        App.Until(() => Week != null);
        for (int today = 0; today < Data.dayData.Length; today++)
        {
            var day = Data.dayData[today];
            Assert.DoesNotContain(day.TaskDescriptions, task => ArticleTasks.Find(day, task.dayType) != null && ArticlePoints.Find(day, task.dayType) == null);
            Game.GoTo(Timestamp.Now + Duration.Days(1));
        }
    }

    /// <summary>Starts the first day of the town week for a player who doesn't know the event.</summary>
    void BeginAnew()
    {
        Game.RestartLater(Data.NearestSchedule.startTime.TimeLeft + Duration.Hours(1), wallet => wallet.level = 10);
        App.Until(() => Top is ArticlesScreen);
        App.Await(ScreenController.Instance.CloseAllScreens());
        foreach (var id in Tutorials)
            App.Await(new ForgetTutorial { id = id }.WaitForServerApprove());
        CoreEventPromoBehaviour.StorageData.Data.introDone = false;
        CoreEventPromoBehaviour.Current!.AutoTask().Forget();
    }

    /// <summary>Waits for a condition, and closes the season's screen, which may open first on a new day.</summary>
    void WaitFor(Func<bool> condition) => App.Until(() =>
    {
        if (Top is SeasonPassScreen { active: true } season)
            season.Close();
        return condition();
    });

    /// <summary>Gives the player points in the town week.</summary>
    sealed class AddPoints : Module<Promotions>.Request
    {
        public int points;

        protected override void Process(Promotions promotions) => promotions.progress.Values.OfType<CoreEventPromoProgress>().Single().AddPoints(points);
    }
}
