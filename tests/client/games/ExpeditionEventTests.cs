using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how the event with an expedition begins, appears on the main screen and ends.</summary>
public sealed class ExpeditionEventTests : ExpeditionEventGameTests
{
    /// <summary>The event's icon on the farm, or null if there is none.</summary>
    static EventIconView? Icon => MainScreen.Instance!.EventList.Elements<EventIconView>().FirstOrDefault(icon => icon.Mediator?.Config is ExpeditionEventData);

    [Fact]
    public void EventLeadsToTheExpeditionAndBackHome()
    {
        GoToEvent();
        App.Until(() => Running != null);
        App.Await(ScreenController.Instance.CloseAllScreens());
        FollowTheIntroduction();
        var firstQuest = Event.expedition!.elements.OfType<ENodeQuest>().First();
        Assert.Equal(NodeState.InProgress, Expeditions.InstanceReadonly.GetNodeState(firstQuest));
        AssertPointsFlyTo(MainScreen.Instance!.Part<ExpeditionUIRoot>().QuestButton.Rect);

        EndEvent();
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
        // The player gets new energy in this time.
        Game.GoTo(Timestamp.Now + Duration.Minutes(5));
        WaitForMark(isActive: true);

        // After the last quest, energy no longer puts a mark on the icon. Awards that can be collected still do.
        const int TooFewForAnAward = 1, EnoughForAwards = 1000;
        App.Await(new CompleteQuests { score = TooFewForAnAward }.WaitForServerApprove());
        WaitForMark(isActive: false);
        App.Await(new CompleteQuests { score = EnoughForAwards }.WaitForServerApprove());
        WaitForMark(isActive: true);

        // A click on the icon collects them.
        App.Click(Icon!.Rect);
        App.Until(() => Top is AwardsScreen, 10);
        Assert.False(Running!.Progress!.HasAvailableStageAwards);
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
        App.Until(() => Expedition != null);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Await(Expedition!.LoadCurrentLocation());
        App.Until(() => Scenario.IsLetterboxActive);
        App.Advance(1);
        EndEvent();
    }

    /// <summary>Plays the tutorial that introduces the event. It takes the player to the expedition, where a scenario starts.</summary>
    void FollowTheIntroduction()
    {
        // The player doesn't wait for the game's clock, because it stands still.
        var player = new TutorialPlayer(App) { OnIdle = () => { } };
        player.PlayTutorial(TutorialId.ExpeditionIntro, () => AutoScreenSystem.TryShowScreens().Forget());
        App.Until(() => WorldController.Instance is { CurrentScene: ExpeditionScene });
        Game.SkipScene();
    }

    /// <summary>Moves the clock past the end of the event, and waits for the screen that shows the result.</summary>
    void EndEvent()
    {
        Game.GoTo(Running!.Progress!.EndTime + Duration.Seconds(1));
        App.Until(() => Top is ExpeditionEndScreen, 20);
    }

    void WaitForMark(bool isActive) => App.Until(() => Icon!.Object.GetBelow<NotifyMark>(inactive: true)!.Object.Active == isActive, 5);

    /// <summary>Shows how the player gets points for the event, and checks that they disappear on or beside their counter.</summary>
    void AssertPointsFlyTo(UIRect counter)
    {
        const float MaxDistance = 100;
        var end = App.WatchDrop(ItemStack.EventScore(Event, 5));
        Assert.InRange(Vector2.Distance(end, App.Center(counter)), 0, MaxDistance);
    }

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
