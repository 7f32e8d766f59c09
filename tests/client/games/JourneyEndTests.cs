using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Ends the event with an expedition in many situations. The player must always get back to the main screen without paying.</summary>
public sealed class JourneyEndTests : EventEndTests
{
    /// <summary>The ids of goals in the expedition's record: the counter of a lost property office, the exchange of lost things there, and a boat.</summary>
    const int CounterGoal = 12, ExchangeGoal = 13, BoatGoal = 72;

    public JourneyEndTests() : base(new(events: true, frameTime: .1f))
    {
        Game.RestartLater(Journey.NearestSchedule.startTime + Duration.Hours(4) - Timestamp.Now, wallet =>
        {
            wallet.level = Journey.level;
            wallet.SetItems(9, "bread");
        });
        new FinishTutorials().Run();
        App.Until(() => PromoSystem.GameEvents.OfType<ExpeditionEventPromoBehaviour>().Any(promo => promo.ActiveExpedition != null));
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Await(Event.ActiveExpedition!.LoadCurrentLocation());
        Game.SkipScene();
    }

    static ExpeditionEventData Journey => GameData.All<ExpeditionEventData>().Single();

    static ExpeditionEventPromoBehaviour Event => PromoSystem.GameEvents.OfType<ExpeditionEventPromoBehaviour>().Single();

    private protected override Timestamp End => Event.TimeRange!.Value.end;

    private protected override bool IsEndShown => Top is ExpeditionEndScreen;

    static ExpeditionUIRoot Hud => MainScreen.Instance!.Part<ExpeditionUIRoot>();

    static Vector3 AvatarPosition => ExpeditionAvatar.Get()!.AvatarPosition;

    static ExpeditionObstacleBehaviour NearestObstacle =>
        ExpeditionPlayerMap.Get()!.Entities
            .OfType<ExpeditionObstacleBehaviour>()
            .Where(thing => thing is { Spawned: true, IsDiscovered: true })
            .MinBy(thing => Vector3.Distance(thing.Object.WorldPosition, AvatarPosition))!;

    /// <summary>The counter of the lost property office, which the player can build for some bread.</summary>
    static ExpeditionEntityBehaviour Counter => FindEntityOf(CounterGoal);

    /// <summary>The exchange of lost things for rewards. Null until the counter is built.</summary>
    static ENodeNeedResourcesBehaviour? Exchange =>
        Event.ActiveExpedition?.GetNodeBehaviour(Journey.expedition![(FileId)ExchangeGoal]!) as ENodeNeedResourcesBehaviour;

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsWhileThePlayerIsAtHome(int secondsPastEnd)
    {
        App.Await(WorldController.Instance!.ChangeSceneToHome());
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeThePlayerSetsOff(int secondsPastEnd)
    {
        App.Await(WorldController.Instance!.ChangeSceneToHome());
        App.Await(Event.ShowScreen());
        EndEventAndCheck(secondsPastEnd, nextClick: WaitFor<ExpeditionEventMainScreen>().StartButton.Rect);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsWhileTheAvatarIsWalking(int secondsPastEnd)
    {
        Click(FindDistantCell());
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeThePlayerClearsAnObstacle(int secondsPastEnd)
    {
        var obstacle = NearestObstacle;
        Click(obstacle.Object.WorldPosition);
        App.Advance(.3f);
        EndEventAndCheck(secondsPastEnd, () => Click(obstacle.Object.WorldPosition));
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsWhileAnObstacleIsBeingCleared(int secondsPastEnd)
    {
        Click(NearestObstacle.Object.WorldPosition);
        App.Advance(.3f);
        Click(NearestObstacle.Object.WorldPosition);
        App.Until(() => ExpeditionSceneDemolitionQueue.Get()!.IsActive);
        App.Advance(.5f);
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeThePlayerIsLedToAGoal(int secondsPastEnd)
    {
        App.Click(Hud.QuestButton.Rect);
        var quest = WaitFor<ExpeditionQuestScreen>().ActiveQuestView!;
        EndEventAndCheck(secondsPastEnd, nextClick: quest.Object.GetBelow<SubtaskNodeProgressView>()!.ShowButton.Rect);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeThePlayerBuildsTheCounter(int secondsPastEnd)
    {
        Click(Counter.Object.WorldPosition);
        EndEventAndCheck(secondsPastEnd, nextClick: WaitFor<NeedResourcesPopup>().BuyButton.Rect);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeThePlayerExchangesLostThings(int secondsPastEnd)
    {
        BuildCounter();
        ScreenController.Screen<ExpeditionFactoryScreen>().Show(new ExpeditionFactoryScreen.Data(Counter, Exchange!)).Forget();
        var recipe = WaitFor<ExpeditionFactoryScreen>().Recipe;
        EndEventAndCheck(secondsPastEnd, nextClick: recipe.Object.GetBelow<Kit.ItemTile>()!.Rect);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeThePlayerBuysEnergy(int secondsPastEnd)
    {
        Hud.Energy.ShowBuyEnergyTooltip();
        App.Advance(1);
        EndEventAndCheck(secondsPastEnd, nextClick: Hud.Energy.Tooltip!.DynamicOfferButton.Rect);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeThePlayerTakesFreeEnergy(int secondsPastEnd)
    {
        ScreenController.Screen<ExpeditionEnergyScreen>().Show().Forget();
        EndEventAndCheck(secondsPastEnd, nextClick: WaitFor<ExpeditionEnergyScreen>().GetFreeItem().CurrentState!.BuyButton.Rect);
    }

    /// <summary>The player has exchanged lost things in time, but hasn't collected the rewards before the event ends.</summary>
    [Fact]
    public void FinishedProductionIsRewardedWhenTheExpeditionEnds()
    {
        BuildCounter();
        App.Await(Exchange!.CompleteNode(null, speedupCash: -1, needFinishTimer: false));
        int money = Inventory.InstanceReadonly.money;
        int reward = Exchange.CurrentStep.rewards.First(reward => reward.IsCurrency(CurrencyType.Money)).amount;
        EndEventAndCheck(secondsPastEnd: 1);
        Assert.Equal(money + reward, Inventory.InstanceReadonly.money);
    }

    [Fact]
    public void JettyStaysWhenTheBoatSailsAway()
    {
        var boat = FindEntityOf(BoatGoal);
        // The boat leaves when all goals of its quest are completed. That quest starts only after the one with the counter.
        App.Await(new CompleteGoals { ids = [CounterGoal, 10, 11, 71, BoatGoal, 73] }.WaitForServerApprove());
        App.Until(() => !boat.Object.IsLive);
        Game.SkipScene();
        Assert.True(boat is { Object.IsLive: true } && boat.IsCurrentView("jetty"));
    }

    /// <summary>The player meant to click something that the screen now covers.</summary>
    [Fact]
    public void EndScreenIgnoresAClickRightAfterItOpens()
    {
        Game.GoTo(End + Duration.Seconds(1));
        App.Until(() => Top is ExpeditionEndScreen { active: true });
        App.Click(App.Center(((ExpeditionEndScreen)Top).HomeButton.Rect));
        App.Advance(1);
        App.Click(Assert.IsType<ExpeditionEndScreen>(Top).HomeButton.Rect);
        App.Until(() => Top is MainScreen);
    }

    void Click(Vector3 position) => App.Click(WorldController.Instance!.WorldToScreenPos(position));

    /// <summary>Returns the centre of the farthest cell that the avatar can enter, up to 5 world units from the avatar.</summary>
    static Vector3 FindDistantCell()
    {
        var grid = ExpeditionSceneGrid.Get()!;
        return grid.gridRect.Cells
            .Where(cell => grid[cell].CanMoveAvatar)
            .Select(ExpeditionSceneGrid.GetCellCenter)
            .Where(center => Vector3.Distance(center, AvatarPosition) < 5)
            .MaxBy(center => Vector3.Distance(center, AvatarPosition));
    }

    /// <summary>Returns the object on the island at which the player pays for a goal.</summary>
    static ExpeditionEntityBehaviour FindEntityOf(int goal) =>
        ExpeditionPlayerMap.Get()!.GetEntity(((ENodeNeedResources)Journey.expedition![(FileId)goal]!).sceneRef)!;

    void BuildCounter()
    {
        App.Await(new CompleteGoals { ids = [CounterGoal] }.WaitForServerApprove());
        App.Until(() => Exchange != null);
    }

    /// <summary>Completes goals of the expedition, and gives the player ten lost things.</summary>
    sealed class CompleteGoals : Module<Expeditions>.Request
    {
        /// <summary>The ids of the goals in the expedition's record.</summary>
        public int[] ids = [];

        protected override void Process(Expeditions expeditions)
        {
            expeditions.TryGetExpeditionProgress(Journey.expedition!, out var run);
            foreach (int id in ids)
                run!.completed[(FileId)id] = true;
            Inventory.Instance.Award([ItemStack.ExpeditionCommonItem(GameData.All<ExpeditionCommonItemData>().First(), 10)], false, TransactionSource.Cheat);
        }
    }
}
