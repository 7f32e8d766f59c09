using Corvane.Gui.Events;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the daily and the long-term tasks of the season: when new ones come, how they are shown, and where they lead.</summary>
public sealed class SeasonTaskTests : GameTests
{
    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;

    [Fact]
    public void EachSeasonTaskLeadsToWhereItIsDone()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 30, people: 300, build: city => city.lastDistrict = 2);
        var tasks = GameData.All<QuestBaseData>().Where(data => data is SeasonPassDailyQuestData or LongTermQuestData);
        foreach (var data in tasks)
        {
            // These tasks open no screen now, because the apple trees are still growing and no event with mini-games is running.
            if (data.name == "walkApples" || data.elements[0] is MinigameLevelCompleteStep)
                continue;
            var task = new QuestStepProgress();
            task.Init(data.elements[0]);
            QuestGuide.Show(task).Forget();
            // Each task must open a screen or start a tutorial.
            App.Until(() => Top is not MainScreen || TutorialSystem.active, 8);
            // If the player doesn't have the building for the task, a tutorial shows it in the shop.
            if (TutorialSystem.active)
                new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
            App.Await(ScreenController.Instance.CloseAllScreens());
        }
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
        Game.GoTo(Season.GetDailyQuestsUpdateTime(GameTime.timezone) + Duration.Seconds(1));
        App.Advance(1);
        Assert.Equal(today + 1, Season.dailyQuests.day);

        int longTasks = Season.GetActiveLongTermQuests().Count();
        Game.GoTo(Season.NextLongTermQuestStartTime + Duration.Seconds(1));
        App.Advance(1);
        Assert.True(Season.GetActiveLongTermQuests().Count() > longTasks, "The long tasks of the next week haven't come.");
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
        var end = GameData.All<SeasonPassData>().Single().NearestSchedule.EndTime;
        Game.RestartLater(end.TimeLeft - Duration.Days(daysLeft), wallet => wallet.level = 12);
        Assert.Equal(isAnnounced, App.OpenSeason(SeasonPassScreen.TabType.Tasks).TasksTab.LongTimer.Object.IsLive);
    }

    /// <summary>The player finishes the first and the last of the long tasks. There are more of them than fit on the screen.</summary>
    [Fact]
    public void EachFinishedLongTaskIsScrolledIntoView()
    {
        // After eight days of the next season, the player has the long tasks of two weeks.
        var nextSeason = GameData.All<SeasonPassData>().Single().NearestSchedule.EndTime + Duration.Hours(8);
        Game.RestartLater(nextSeason.TimeLeft, wallet => wallet.level = 12);
        Game.RestartLater(Duration.Days(8));
        var tab = App.OpenSeason(SeasonPassScreen.TabType.Tasks).TasksTab;
        SeasonPassQuestView[] longTasks = [.. tab.Cards.Where(card => card.data is { type: SeasonPassQuestView.Type.LongTermActive })];
        SeasonPassQuestView[] finished = [longTasks[0], longTasks[^1]];
        new FinishTasks { ids = [.. finished.Select(card => card.data!.questProgress!.questId)] }.Run();
        foreach (var card in finished)
        {
            // A finished card grows for a moment before it falls.
            App.Until(() => card.Card.Object.Scale.X > 1);
            Assert.True(tab.LongRow.Rect.ContainsScreen(App.Center(card.Card)));
        }
    }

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
