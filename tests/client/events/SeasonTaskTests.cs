using Corvane.Gui.Events;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the daily and the long-term tasks of the season: when new ones come, how they are shown, and where they lead.</summary>
public sealed class SeasonTaskTests : GameTests
{
    /// <summary>A level that is high enough for the season.</summary>
    const int Level = 12;

    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;

    /// <summary>The end of the current season. The next one begins immediately.</summary>
    static Timestamp SeasonEnd => GameData.All<SeasonPassData>().Single().NearestSchedule.EndTime;

    [Fact]
    public void EachSeasonTaskLeadsToWhereItIsDone()
    {
        // With this level and three districts, all features that the tasks need are available, such as the port and the bureau.
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 30, people: 300, build: city => city.lastDistrict = 2);
        var tasks = GameData.All<QuestBaseData>().Where(data => data is SeasonPassDailyQuestData or LongTermQuestData);
        // The failure message contains the task.
        Assert.All(tasks.Where(data => !OpensNothing(data)), data =>
        {
            var task = new QuestStepProgress();
            task.Init(data.elements[0]);
            QuestGuide.Show(task).Forget();
            // Each task must open a screen or start a tutorial.
            App.Until(() => Top is not MainScreen || TutorialSystem.active, limit: 8);
            // If the player doesn't have the building for the task, a tutorial shows it in the shop.
            if (TutorialSystem.active)
                new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
            App.Await(ScreenController.Instance.CloseAllScreens());
        });

        // The apple trees are still growing, and no event with mini-games is running, so these tasks have nothing to open.
        static bool OpensNothing(QuestBaseData data) => data.name == "walkApples" || data.elements[0] is MinigameLevelCompleteStep;
    }

    /// <summary>The player gets twice as many items as the task asks for.</summary>
    [Fact]
    public void SeasonCounterStopsAtTheTargetOfTheTask()
    {
        Game.JoinSeason();
        var task = Quests.InstanceReadonly.progress.Values.First(quest => quest.data.elements[0] is EarnResourcesStep);
        int target = (int)task.GetTargetValue();
        var item = ((EarnResourcesStep)task.data.elements[0]).stack;
        App.Await(new ChangeInventory { stacks = [item.WithAmount(2 * target)] }.WaitForServerApprove());
        App.Until(() => ProgressWidgets.Instance!.Shown.Any());
        Assert.Equal(target, ProgressWidgets.Instance!.Shown.First().CurrentProgress);
    }

    /// <summary>The game keeps running for a week.</summary>
    [Fact]
    public void NewSeasonTasksComeWithoutARestart()
    {
        Game.JoinSeason();
        using var quiet = AutoScreenSystem.Lock();
        int today = Season.dailyQuests.day;
        GoPast(Season.GetDailyQuestsUpdateTime(GameTime.timezone));
        Assert.Equal(today + 1, Season.dailyQuests.day);

        int longTasks = Season.GetActiveLongTermQuests().Count();
        GoPast(Season.NextLongTermQuestStartTime);
        Assert.True(Season.GetActiveLongTermQuests().Count() > longTasks, "The long tasks of the next week haven't come.");

        // To end a timer, the clock must go a second past its end.
        void GoPast(Timestamp time)
        {
            Game.GoTo(time + Duration.Seconds(1));
            App.Advance(1);
        }
    }

    [Fact]
    public void SeasonButtonCountsFinishedTasks()
    {
        Game.JoinSeason();
        // The button also counts the first award, which the player hasn't taken.
        var count = MainScreen.Instance!.Part<SeasonPassButton>().Object.GetBelow<NotifyCounter>()!;
        Assert.Equal(1, count.Count);
        new FinishTasks { ids = [.. Season.GetActiveLongTermQuests().Take(2).Select(quest => quest.questId)] }.Run();
        App.Frames(2);
        Assert.Equal(3, count.Count);
    }

    [Fact]
    public void ScrollingTheSeasonTasksOpensNone()
    {
        Game.JoinSeason();
        var screen = App.OpenSeason(SeasonPassScreen.TabType.Tasks);
        var card = App.Center(screen.TasksTab.Cards.Last(card => !card.IsEmpty).Card);
        App.Drag(4, card, card - new Vector2(200, 0));
        App.Advance(1);
        Assert.Same(screen, Top);
        Assert.DoesNotContain(screen.Object.AllBelow<SeasonPassTaskTooltip>().ToArray(), tooltip => tooltip.Object.IsLive);
        App.Click(card);
        App.Advance(1);
        Assert.True(screen.Object.GetBelow<SeasonPassTaskTooltip>()!.Object.IsLive);
    }

    /// <summary>The next long tasks come a week after the player has started the season.</summary>
    [Theory]
    [InlineData(10, true)]
    [InlineData(5, false)]
    public void NewLongTasksAreOnlyAnnouncedIfTheyComeBeforeTheEndOfTheSeason(int daysLeft, bool isAnnounced)
    {
        Game.RestartLater(SeasonEnd.TimeLeft - Duration.Days(daysLeft), wallet => wallet.level = Level);
        Assert.Equal(isAnnounced, App.OpenSeason(SeasonPassScreen.TabType.Tasks).TasksTab.LongTimer.Object.IsLive);
    }

    /// <summary>The player finishes the first and the last of the long tasks. There are more of them than fit on the screen.</summary>
    [Fact]
    public void EachFinishedLongTaskIsScrolledIntoView()
    {
        // The player joins the next season on its first day. Eight days later, there are the long tasks of two weeks.
        var firstDay = SeasonEnd + Duration.Hours(8);
        Game.RestartLater(firstDay.TimeLeft, wallet => wallet.level = Level);
        Game.RestartLater(Duration.Days(8));
        var tab = App.OpenSeason(SeasonPassScreen.TabType.Tasks).TasksTab;
        SeasonPassQuestView[] longTasks = [.. tab.Cards.Where(card => card.data is { type: SeasonPassQuestView.Type.LongTermActive })];
        SeasonPassQuestView[] finished = [longTasks[0], longTasks[^1]];
        new FinishTasks { ids = [.. finished.Select(card => card.data!.questProgress!.questId)] }.Run();
        foreach (var card in finished)
        {
            App.Until(() => IsBeingCompleted(card));
            Assert.True(tab.LongRow.Rect.ContainsScreen(App.Center(card.Card)));
        }

        // The card of a finished task grows for a moment before it falls.
        static bool IsBeingCompleted(SeasonPassQuestView card) => card.Card.Object.Scale.X > 1;
    }

    /// <summary>Finishes some tasks, as if the player had done them.</summary>
    sealed class FinishTasks : Module<Quests>.Request
    {
        public QuestId[] ids = [];

        protected override void Process(Quests quests)
        {
            foreach (var id in ids)
                quests.GetProgress(id)!.ForceReachTargetValue();
        }
    }
}
