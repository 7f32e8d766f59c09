using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

public sealed class JourneyEndTests : EventEndTests<JourneyEndTests>
{
    static ExpeditionEventData Journey => GameData.All<ExpeditionEventData>().Single();

    static readonly Dictionary<string, Func<JourneyEndTests, Action?>> Steps = new()
    {
        ["at home"] = test => Do(() => test.Game.App.Await(WorldController.Instance!.ChangeSceneToHome())),
        ["setting off"] = test =>
        {
            test.App.Await(WorldController.Instance!.ChangeSceneToHome());
            test.App.Await(test.Event.ShowScreen());
            test.App.Until(() => Top is ExpeditionEventMainScreen { Locked: false });
            test.App.Advance(1);
            return test.ClickLater(((ExpeditionEventMainScreen)Top).StartButton.Rect);
        },
        ["walking"] = test => Do(() => test.Click(test.Farthest)),
        ["clearing"] = test =>
        {
            test.Click(test.Nearest.Object.WorldPosition);
            test.App.Advance(.3f);
            test.Click(test.Nearest.Object.WorldPosition);
            test.App.Until(() => ExpeditionSceneDemolitionQueue.Get()!.IsActive);
            test.App.Advance(.5f);
            return null;
        },
        ["going to clear something"] = test =>
        {
            var thing = test.Nearest;
            test.Click(thing.Object.WorldPosition);
            test.App.Advance(.3f);
            return () => test.Click(thing.Object.WorldPosition);
        },
        ["reading the logbook"] = test =>
        {
            test.App.Click(Hud.QuestButton.Rect);
            test.App.Until(() => Top is ExpeditionQuestScreen { Locked: false });
            test.App.Advance(1);
            return test.ClickLater(((ExpeditionQuestScreen)Top).ActiveQuestView!.Object.GetBelow<SubtaskNodeProgressView>()!.ShowButton.Rect);
        },
        ["building"] = test =>
        {
            test.Click(test.Counter.Object.WorldPosition);
            test.App.Until(() => Top is NeedResourcesPopup { Locked: false });
            test.App.Advance(1);
            return test.ClickLater(((NeedResourcesPopup)Top).BuyButton.Rect);
        },
        ["sorting"] = test =>
        {
            test.App.Await(new BuildLostPropertyCounter().WaitForServerApprove());
            test.App.Until(() => test.Sorting != null);
            ScreenController.Screen<ExpeditionFactoryScreen>().Show(new ExpeditionFactoryScreen.Data(test.Counter, test.Sorting!)).Forget();
            test.App.Until(() => Top is ExpeditionFactoryScreen { Locked: false });
            test.App.Advance(1);
            return test.ClickLater(((ExpeditionFactoryScreen)Top).Recipe.Object.GetBelow<Kit.ItemTile>()!.Rect);
        },
        ["buying energy"] = test =>
        {
            Hud.Energy.ShowBuyEnergyTooltip();
            test.App.Advance(1);
            return test.ClickLater(Hud.Energy.Tooltip!.DynamicOfferButton.Rect);
        },
        ["taking a free lunch"] = test =>
        {
            ScreenController.Screen<ExpeditionEnergyScreen>().Show().Forget();
            test.App.Until(() => Top is ExpeditionEnergyScreen { Locked: false });
            test.App.Advance(1);
            return test.ClickLater(((ExpeditionEnergyScreen)Top).GetFreeItem().CurrentState!.BuyButton.Rect);
        },
    };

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

    public static TheoryData<string, int> Cases => Each(Steps);

    ExpeditionEventPromoBehaviour Event => PromoSystem.GameEvents.OfType<ExpeditionEventPromoBehaviour>().Single();

    private protected override Timestamp End => Event.TimeRange!.Value.end;

    private protected override bool IsEndShown => Top is ExpeditionEndScreen;

    static ExpeditionUIRoot Hud => MainScreen.Instance!.Part<ExpeditionUIRoot>();

    static Vector3 Here => ExpeditionAvatar.Get()!.AvatarPosition;

    ExpeditionObstacleBehaviour Nearest =>
        ExpeditionPlayerMap.Get()!.Entities
            .OfType<ExpeditionObstacleBehaviour>()
            .Where(thing => thing is { Spawned: true, IsDiscovered: true })
            .MinBy(thing => Vector3.Distance(thing.Object.WorldPosition, Here))!;

    ExpeditionEntityBehaviour Counter => ExpeditionPlayerMap.Get()!.GetEntity(((ENodeNeedResources)Journey.expedition![(FileId)12]!).sceneRef)!;

    ENodeNeedResourcesBehaviour? Sorting => Event.ActiveExpedition?.GetNodeBehaviour(Journey.expedition![(FileId)13]!) as ENodeNeedResourcesBehaviour;

    /// <summary>The centre of the farthest cell that the avatar can enter, up to 5 world units from the avatar.</summary>
    Vector3 Farthest => ExpeditionSceneGrid.GetCellCenter(ExpeditionSceneGrid.Get()!.gridRect.Cells
        .Where(cell => ExpeditionSceneGrid.Get()![cell].CanMoveAvatar && Vector3.Distance(ExpeditionSceneGrid.GetCellCenter(cell), Here) < 5)
        .MaxBy(cell => Vector3.Distance(ExpeditionSceneGrid.GetCellCenter(cell), Here)));

    [Theory]
    [MemberData(nameof(Cases))]
    public void ExpeditionEndsWhateverThePlayerDoes(string step, int late) => EndAt(Steps[step], late);

    /// <summary>The player has started production in time, but hasn't collected its rewards before the event ends.</summary>
    [Fact]
    public void FinishedProductionIsRewardedWhenTheExpeditionEnds()
    {
        App.Await(new BuildLostPropertyCounter().WaitForServerApprove());
        App.Until(() => Sorting != null);
        App.Await(Sorting!.CompleteNode(null, speedupCash: -1, needFinishTimer: false));
        int money = Inventory.InstanceReadonly.money, pay = Sorting.CurrentStep.rewards.First(reward => reward.IsCurrency(CurrencyType.Money)).amount;
        EndAt(_ => null, 1);
        Assert.Equal(money + pay, Inventory.InstanceReadonly.money);
    }

    [Fact]
    public void JettyStaysWhenTheBoatSailsAway()
    {
        var boat = ExpeditionPlayerMap.Get()!.GetEntity(((ENodeNeedResources)Journey.expedition![(FileId)72]!).sceneRef)!;
        App.Await(new BuildLostPropertyCounter { tasks = [10, 11, 71, 72, 73] }.WaitForServerApprove());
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

    /// <summary>Builds the counter of the lost property office, and gives the player ten lost things to sort there.</summary>
    sealed class BuildLostPropertyCounter : Module<Expeditions>.Request
    {
        /// <summary>The ids of nodes to complete in addition to the counter.</summary>
        public int[] tasks = [];

        protected override void Process(Expeditions expeditions)
        {
            expeditions.TryGetExpeditionProgress(Journey.expedition!, out var run);
            foreach (int task in (int[])[12, .. tasks])
                run!.completed[(FileId)task] = true;
            Inventory.Instance.Award([ItemStack.ExpeditionCommonItem(GameData.All<ExpeditionCommonItemData>().First(), 10)], false, TransactionSource.Cheat);
        }
    }
}
