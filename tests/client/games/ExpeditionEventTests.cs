using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how the event with an expedition begins, appears on the main screen, sends reminders and ends.</summary>
public sealed class ExpeditionEventTests() : GameTests(new(events: true, frameTime: .1f))
{
    static ExpeditionEventData Event => GameData.All<ExpeditionEventData>().Single();

    /// <summary>The running event. It is already known to the game when it is announced, a day before it begins.</summary>
    static ExpeditionEventPromoBehaviour? Running => PromoSystem.GameEvents.OfType<ExpeditionEventPromoBehaviour>().SingleOrDefault();

    /// <summary>The event's icon on the farm, or null if there is none.</summary>
    static EventIconView? Icon => MainScreen.Instance!.EventList.Elements<EventIconView>().FirstOrDefault(icon => icon.Mediator?.Config is ExpeditionEventData);

    [Fact]
    public void EventLeadsToTheExpeditionAndBackHome()
    {
        GoToEvent();
        App.Until(() => Running != null);
        App.Await(ScreenController.Instance.CloseAllScreens());
        var player = new TutorialPlayer(App) { OnIdle = () => { } };
        player.PlayTutorial(TutorialId.ExpeditionIntro, () => AutoScreenSystem.TryShowScreens().Forget());
        App.Until(() => WorldController.Instance is { CurrentScene: ExpeditionScene });
        Game.SkipScene();
        var firstQuest = Event.expedition!.elements.OfType<ENodeQuest>().First();
        Assert.Equal(NodeState.InProgress, Expeditions.InstanceReadonly.GetNodeState(firstQuest));
        AssertPointsFlyTo(MainScreen.Instance!.Part<ExpeditionUIRoot>().QuestButton.Rect);

        Game.GoTo(Running!.Progress!.EndTime + Duration.Seconds(1));
        App.Until(() => Top is ExpeditionEndScreen, 20);
        App.Advance(1.5f);
        App.Click(((ExpeditionEndScreen)Top).HomeButton.Rect);
        App.Until(() => WorldController.Instance is { IsAtHome: true });
    }

    [Fact]
    public void IconIsMarkedForEnergyAndAwards()
    {
        GoToEvent();
        new FinishTutorials().Run();
        App.Until(() => Icon != null);
        App.Await(ScreenController.Instance.CloseAllScreens());
        AssertPointsFlyTo(Icon!.Rect);

        App.Await(new RemoveEnergy().WaitForServerApprove());
        WaitForMark(isActive: false);
        Game.GoTo(Timestamp.Now + Duration.Minutes(5));
        WaitForMark(isActive: true);

        // After the last quest, energy no longer puts a mark on the icon. Awards that can be collected still do.
        App.Await(new CompleteQuests { score = 1 }.WaitForServerApprove());
        WaitForMark(isActive: false);
        App.Await(new CompleteQuests { score = 1000 }.WaitForServerApprove());
        WaitForMark(isActive: true);

        // A click on the icon collects them.
        App.Click(Icon!.Rect);
        App.Until(() => Top is AwardsScreen, 10);
        Assert.False(Running!.Progress!.HasAvailableStageAwards);

        void WaitForMark(bool isActive) => App.Until(() => Icon!.Object.GetBelow<NotifyMark>(inactive: true)!.Object.Active == isActive, 5);
    }

    /// <summary>The event has been announced. If the computer then sleeps until the event is over, the expedition must not start.</summary>
    [Theory]
    [InlineData(false, ExpeditionState.Active)]
    [InlineData(true, ExpeditionState.NotStarted)]
    public void AnnouncedExpeditionStartsOnTimeOrNotAtAll(bool sleeps, ExpeditionState state)
    {
        var schedule = Event.NearestSchedule;
        RestartAt(schedule.startTime - Duration.Hours(1));
        App.Until(() => Running is { Progress: not null });
        Game.GoTo((sleeps ? schedule.EndTime : schedule.startTime) + Duration.Seconds(1));
        App.Advance(5);
        Assert.Equal(state, Expeditions.InstanceReadonly.GetExpeditionState(Event.expedition));
        Assert.Equal(sleeps, Icon == null);
    }

    /// <summary>The event ends while the first scenario of the expedition is playing. The scenario ends with it.</summary>
    [Fact]
    public void ExpeditionThatEndsDuringAScenarioShowsItsResult()
    {
        GoToEvent();
        App.Until(() => ExpeditionSystem.GetActiveExpedition(Event.expedition) != null);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Await(ExpeditionSystem.GetActiveExpedition(Event.expedition)!.LoadCurrentLocation());
        App.Until(() => Scenario.IsLetterboxActive);
        App.Advance(1);
        Game.GoTo(Running!.Progress!.EndTime + Duration.Seconds(1));
        App.Until(() => Top is ExpeditionEndScreen, 20);
    }

    /// <summary>The event sends reminders on its second, third and fifth day, and one day and three days after the player has left the game.</summary>
    [Fact]
    public void ReminderOfFullEnergyReplacesThoseAtAboutTheSameTime()
    {
        GoToEvent();
        App.Until(() => ExpeditionSystem.GetActiveExpedition(Event.expedition) != null);
        var (start, end) = (Running!.Progress!.StartTime, Running.Progress.EndTime);
        var now = start + Duration.Hours(2);
        Game.GoTo(now);
        Timestamp[] usual = [start + Duration.Days(1), now + Duration.Days(1), start + Duration.Days(2), now + Duration.Days(3), start + Duration.Days(4)];
        Assert.Equal(usual, PlanReminders());

        // This reminder replaces those that would come 22 and 24 hours from now.
        var full = now + Duration.Hours(23);
        App.Await(new UseEnergy { full = full }.WaitForServerApprove());
        Assert.Equal([full, .. usual[2..]], PlanReminders());

        // Energy is useless after the end of the event.
        App.Await(new UseEnergy { full = end + Duration.Hours(2) }.WaitForServerApprove());
        Assert.Equal(usual, PlanReminders());

        static IEnumerable<Timestamp> PlanReminders() =>
            new ExpeditionNotificationProvider().Notifications().Select(reminder => reminder.time).OrderBy(time => time.value);
    }

    /// <summary>Restarts the game one hour after the event has begun.</summary>
    void GoToEvent() => RestartAt(Event.NearestSchedule.startTime + Duration.Hours(1));

    void RestartAt(Timestamp time) => Game.RestartLater(time - Timestamp.Now, wallet => wallet.level = Event.level);

    /// <summary>Shows how the player gets points for the event, and checks where they are counted.</summary>
    void AssertPointsFlyTo(UIRect counter) =>
        Assert.InRange(Vector2.Distance(App.WatchDrop(ItemStack.EventScore(Event, 5)), App.Center(counter)), 0, 100);

    /// <summary>Removes all energy for expeditions.</summary>
    sealed class RemoveEnergy : Module<Inventory>.Request
    {
        protected override void Process(Inventory inventory) =>
            inventory.Spend(ItemStack.ExpeditionEnergy(inventory.expeditionEnergy), TransactionSource.Cheat);
    }

    /// <summary>Uses one unit of energy for expeditions, which is refilled at a given time.</summary>
    sealed class UseEnergy : Module<Inventory>.Request
    {
        public Timestamp full;

        protected override void Process(Inventory inventory)
        {
            var energy = inventory.currency[CurrencyType.ExpeditionEnergy];
            (energy.count, energy.updated) = (energy.GetLimit() - 1, full - energy.GetAccumulationDuration());
        }
    }

    /// <summary>Completes all quests of the expedition, and sets the score that counts for the event's awards.</summary>
    sealed class CompleteQuests : Module<Promotions>.Request
    {
        public int score;

        protected override void Process(Promotions promotions)
        {
            var completed = Expeditions.Instance.progress[Event.expedition!]!.completed;
            foreach (var quest in Event.expedition!.elements.OfType<ENodeQuest>())
                completed[quest.fileId] = true;
            ((IEventStageAwardsProgress)promotions.progress[Event]!).StageProgressScore = score;
        }
    }
}
