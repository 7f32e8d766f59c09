using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Plays the event with an expedition, from its icon to its last award.</summary>
public sealed class ExpeditionEventTests() : GameTests(new(events: true, frameTime: .1f))
{
    static readonly ExpeditionEventData Event = GameData.All<ExpeditionEventData>().Single();

    [Fact]
    public void ExpeditionEventStartsPlansRemindersAndEndsAtHome()
    {
        Game.RestartLater(Event.NearestSchedule.startTime + Duration.Hours(1) - Timestamp.Now, wallet => wallet.level = 16);
        App.Until(() => PromoSystem.GameEvents.OfType<ExpeditionEventPromoBehaviour>().Any());
        var promo = PromoSystem.GameEvents.OfType<ExpeditionEventPromoBehaviour>().Single();
        App.Await(ScreenController.Instance.CloseAllScreens());
        new TutorialPlayer(App) { OnIdle = () => { } }.PlayTutorial(TutorialId.ExpeditionIntro, () => AutoScreenSystem.TryShowScreens().Forget());
        App.Until(() => WorldController.Instance is { CurrentScene: ExpeditionScene });
        Game.SkipScene();
        Assert.Equal(NodeState.InProgress, Expeditions.InstanceReadonly.GetNodeState(Event.expedition![(FileId)10]));
        Assert.InRange(Vector2.Distance(WatchScore(), App.Center(MainScreen.Instance!.Part<ExpeditionUIRoot>().QuestButton.Rect)), 0, 100);

        // These are the minutes until each reminder of the event. Reminders for a time after its end are left out.
        // The player has full energy, so no reminder about energy is planned.
        Game.GoTo(promo.Progress!.StartTime + Duration.Hours(2));
        Assert.Equal("1320 1440 2760 4320 5640", PlanReminders());
        var energy = Inventory.InstanceReadonly.currency[CurrencyType.ExpeditionEnergy];
        var (count, since) = (energy.count, energy.updated);
        (energy.count, energy.updated) = (energy.GetLimit() - 1, Timestamp.Now + Duration.Hours(23) - energy.GetAccumulationDuration());
        Assert.Equal("1380 2760 4320 5640", PlanReminders());
        // No reminder about full energy is planned for a time after the end of the event.
        energy.updated = promo.Progress!.EndTime + Duration.Hours(2) - energy.GetAccumulationDuration();
        Assert.Equal("1320 1440 2760 4320 5640", PlanReminders());
        (energy.count, energy.updated) = (count, since);

        Game.GoTo(promo.Progress!.EndTime + Duration.Seconds(1));
        App.Until(() => Top is ExpeditionEndScreen, 20);
        App.Advance(1.5f);
        App.Click(((ExpeditionEndScreen)Top).HomeButton.Rect);
        App.Until(() => WorldController.Instance is { IsAtHome: true });
    }

    [Fact]
    public void ExpeditionIconIsMarkedForEnergyAndAwards()
    {
        Game.RestartLater(Event.NearestSchedule.startTime + Duration.Hours(1) - Timestamp.Now, wallet => wallet.level = 16);
        new FinishTutorials().Run();
        App.Until(() => Icon != null);
        App.Await(ScreenController.Instance.CloseAllScreens());
        Assert.InRange(Vector2.Distance(WatchScore(), App.Center(Icon!.Rect)), 0, 100);
        App.Await(new RemoveEnergy().WaitForServerApprove());
        App.Until(() => !Icon!.Object.GetBelow<NotifyMark>(inactive: true)!.Object.Active);
        Game.GoTo(Timestamp.Now + Duration.Minutes(5));
        App.Until(() => Icon!.Object.GetBelow<NotifyMark>(inactive: true)!.Object.Active, 5);

        // After the last quest, energy no longer puts a mark on the icon. Awards that can be collected still do.
        App.Await(new CompleteQuests { score = 1 }.WaitForServerApprove());
        App.Until(() => !Icon!.Object.GetBelow<NotifyMark>(inactive: true)!.Object.Active, 5);
        App.Await(new CompleteQuests { score = 1000 }.WaitForServerApprove());
        App.Until(() => Icon!.Object.GetBelow<NotifyMark>(inactive: true)!.Object.Active, 5);
        // A click on the icon collects them.
        App.Click(Icon!.Rect);
        App.Until(() => Top is AwardsScreen, 10);
        Assert.False(PromoSystem.GameEvents.OfType<ExpeditionEventPromoBehaviour>().Single().Progress!.HasAvailableStageAwards);
    }

    /// <summary>The event has been announced. If the computer then sleeps until the event is over, the expedition must not start.</summary>
    [Theory]
    [InlineData(false, ExpeditionState.Active)]
    [InlineData(true, ExpeditionState.NotStarted)]
    public void AnnouncedExpeditionStartsOnTimeOrNotAtAll(bool sleeps, ExpeditionState state)
    {
        var schedule = Event.NearestSchedule;
        Game.RestartLater(schedule.startTime - Duration.Hours(1) - Timestamp.Now, wallet => wallet.level = 16);
        App.Until(() => PromoSystem.GameEvents.OfType<ExpeditionEventPromoBehaviour>().Any(promo => promo.Progress != null));
        Game.GoTo((sleeps ? schedule.EndTime : schedule.startTime) + Duration.Seconds(1));
        App.Advance(5);
        Assert.Equal((state, !sleeps), (Expeditions.InstanceReadonly.GetExpeditionState(Event.expedition), Icon != null));
    }

    /// <summary>The event ends while the first scenario of the expedition is playing. The scenario ends with it.</summary>
    [Fact]
    public void ExpeditionThatEndsDuringAScenarioShowsItsResult()
    {
        Game.RestartLater(Event.NearestSchedule.startTime + Duration.Hours(1) - Timestamp.Now, wallet => wallet.level = 16);
        App.Until(() => ExpeditionSystem.GetActiveExpedition(Event.expedition) != null);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Await(ExpeditionSystem.GetActiveExpedition(Event.expedition)!.LoadCurrentLocation());
        App.Until(() => Scenario.IsLetterboxActive);
        App.Advance(1);
        Game.GoTo(PromoSystem.GameEvents.OfType<ExpeditionEventPromoBehaviour>().Single().Progress!.EndTime + Duration.Seconds(1));
        App.Until(() => Top is ExpeditionEndScreen, 20);
    }

    static EventIconView? Icon => MainScreen.Instance!.EventList.Elements<EventIconView>().FirstOrDefault(icon => icon.Mediator?.Config is ExpeditionEventData);

    /// <summary>Shows how the player gets points for the event.</summary>
    /// <returns>The last position of the flying points, in pixels.</returns>
    Vector2 WatchScore()
    {
        DropSystem.Drop([ItemStack.EventScore(Event, 5)], MainScreen.Instance!.Rect.ScreenAt(.5f, .5f), MainScreen.Instance!, skipWaiting: true);
        var last = Vector2.Zero;
        App.Until(() =>
        {
            if (MainScreen.Instance!.Object.GetBelow<DropItemView>() is { } points)
                last = points.Rect.ScreenAt(.5f, .5f);
            return !DropSystem.Active;
        });
        return last;
    }

    /// <summary>Returns the times of all reminders that the game plans for the event, in minutes from now.</summary>
    static string PlanReminders() =>
        string.Join(' ', new ExpeditionNotificationProvider().Notifications().Select(reminder => reminder.time.TimeLeft.value / 60).Order());

    /// <summary>Removes all energy for expeditions.</summary>
    sealed class RemoveEnergy : Module<Inventory>.Request
    {
        protected override void Process(Inventory inventory) =>
            inventory.Spend(ItemStack.ExpeditionEnergy(inventory.expeditionEnergy), TransactionSource.Cheat);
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
