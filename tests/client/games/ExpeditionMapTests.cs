using System.Runtime.CompilerServices;
using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Client.Tests;

public sealed class ExpeditionMapTests
{
    static ExpeditionAvatar Avatar => ExpeditionAvatar.Get()!;

    static IEnumerable<ExpeditionObstacleBehaviour> Nearest => ExpeditionPlayerMap.Get()!.Entities.OfType<ExpeditionObstacleBehaviour>()
        .Where(thing => thing is { Spawned: true, IsDiscovered: true }).OrderBy(thing => Vector3.Distance(thing.Object.WorldPosition, Avatar.AvatarPosition));

    [Fact]
    public void TwoClicksClearAnObstacleAndOpenTheLandBehindIt()
    {
        using var game = new StartedGame();
        new ExpeditionTrip(game).GoToExpedition();
        int energy = Inventory.InstanceReadonly.expeditionEnergy;
        var thing = Nearest.First();
        Click(thing);
        game.App.Advance(.5f);
        Assert.True(thing.ObstacleTooltip!.Shown);
        Click(thing);
        game.App.Until(() => !thing.Spawned, 20);
        Assert.Equal(energy - thing.Data.EnergyCost.amount, Inventory.InstanceReadonly.expeditionEnergy);
        Assert.True(ExpeditionScenes.InstanceReadonly.IsCleared(ExpeditionTrip.Scene.SceneData, thing.SceneId));
        Assert.All(thing.Cells, cell => Assert.True(ExpeditionSceneGrid.Get()![cell].CanMoveAvatar));

        // The avatar can walk to where the obstacle was.
        var position = Avatar.LastPosition;
        game.App.Click(ToScreen(ExpeditionSceneGrid.GetCellCenter(thing.Position)));
        game.App.Until(() => Avatar.LastPosition == thing.Position, 10);
        Assert.NotEqual(position, Avatar.LastPosition);

        void Click(ExpeditionObstacleBehaviour what) => game.App.Click(ToScreen(what.Object.WorldPosition + new Vector3(0, .1f, 0)));
    }

    /// <summary>While the tooltip is opening or closing, clicks on it must not reach the obstacle behind it.</summary>
    [Fact]
    public void ClickOnAnObstacleTooltipReachesNothingBehindIt()
    {
        using var game = new StartedGame();
        new ExpeditionTrip(game).GoToExpedition();
        var thing = Nearest.First();
        thing.Tap();
        game.App.Frames();
        var met = new List<SceneObject>();
        int frames = 0;
        for (; thing.ObstacleTooltip is { Object.IsLive: true } tooltip; frames++)
        {
            if (frames == 10)
                Engine.App.Pointers.Selected = null;
            Engine.App.Pointers.Find(game.App.Center(tooltip.Object.GetBelow<Bubble>()!.Rect), met);
            Assert.True(met[0] == tooltip.Object || met[0].IsBelow(tooltip), $"{met[0].Name} in frame {frames}");
            game.App.Frames();
        }
        Assert.InRange(frames, 12, 30);
    }

    /// <summary>The offer opens automatically when the avatar reaches the obstacle. The player may still be clicking at that moment.</summary>
    [Fact]
    public void OfferForEnergyIgnoresClicksRightAfterItOpens()
    {
        using var game = new StartedGame();
        new ExpeditionTrip(game).GoToExpedition(energy: 0, all: true);
        game.App.Await(new QuestPlayer.GiveStacks { stacks = [ItemStack.Cash(1000)] }.WaitForServerApprove());
        var thing = Nearest.First(thing => thing.Data.EnergyCost.amount > 0);
        thing.Tap();
        game.App.Advance(.5f);
        thing.Tap();
        var counter = MainScreen.Instance!.Part<ExpeditionUIRoot>().Energy;
        game.App.Until(() => counter.Tooltip is { Object.IsLive: true }, 20);
        var button = counter.Tooltip!.DynamicOfferButton;
        for (int i = 0; i < 4; i++)
        {
            game.App.Advance(.3f);
            game.App.Click(game.App.Center(button.Rect));
        }
        Assert.Equal(0, Inventory.InstanceReadonly.expeditionEnergy);
        game.App.Click(button.Rect);
        game.App.Until(() => Inventory.InstanceReadonly.expeditionEnergy > 0);

        // The second offer has its own price.
        game.App.Advance(1);
        var other = counter.Tooltip.DefaultOfferButton;
        var (cash, price) = (Inventory.InstanceReadonly.cash, other.Price);
        game.App.Click(other.Rect);
        game.App.Advance(1);
        Assert.Equal(price, $"{cash - Inventory.InstanceReadonly.cash}");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void AvatarTurnsBackImmediately(int cellsBesideTheStart)
    {
        using var game = new StartedGame(frameTime: .05f);
        new ExpeditionTrip(game).GoToExpedition();
        var start = Avatar.LastPosition!.Value;
        var far = ExpeditionSceneGrid.Get()!.gridRect.Cells
            .Where(cell => ExpeditionSceneGrid.Get()![cell].CanMoveAvatar && GridHelper.GetDistance(cell, start) < 100)
            .MaxBy(cell => GridHelper.GetDistance(cell, start));
        var going = Avatar.MoveTo(far);
        game.App.Advance(1);
        float farthest = GetDistance();
        var goal = start + GridHelper.Directions.First(step => ExpeditionSceneGrid.Get()![start + step].CanMoveAvatar) * cellsBesideTheStart;
        var coming = Avatar.MoveTo(goal);
        game.App.Until(() =>
        {
            Assert.InRange(GetDistance(), 0, farthest + .2f);
            return coming.IsCompleted;
        });
        Assert.Equal((false, true, goal), (game.App.Await(going), game.App.Await(coming), Avatar.LastPosition!.Value));

        float GetDistance() => Vector3.Distance(Avatar.AvatarPosition, ExpeditionSceneGrid.GetCellCenter(start));
    }

    /// <summary>The obstacle is under clouds, and there is no other obstacle that the player could clear to get there.</summary>
    [Fact]
    public void ObstacleUnderCloudsSaysThatItCantBeReached()
    {
        using var game = new StartedGame(frameTime: .1f);
        new ExpeditionTrip(game).GoToExpedition();
        var thing = ExpeditionPlayerMap.Get()!.Entities.OfType<ExpeditionObstacleBehaviour>().First(thing => !thing.IsDiscovered);
        // Removes all other objects from the map, but not the clouds.
        foreach (var other in ExpeditionPlayerMap.Get()!.Entities.Where(other => other != thing).ToArray())
            other.Despawn();
        thing.Show();
        thing.Tap();
        game.App.Until(() => ExpeditionTrip.Scene.UI.Object.AllBelow<Label>().ToArray().Any(label => label.Text.StartsWith("Nobody has been there")), 10);
    }

    /// <summary>A task can have hundreds of obstacles, most of them hidden under clouds. The hint marks only a few that are near.</summary>
    /// <param name="task">The id of the task in the expedition.</param>
    /// <param name="isInSight">Whether the player has already discovered all marked obstacles.</param>
    [Theory]
    [InlineData(22, true)]
    [InlineData(211, false)]
    public void HintForATaskMarksOnlyNearbyObstacles(int task, bool isInSight)
    {
        using var game = new StartedGame(frameTime: .1f);
        new ExpeditionTrip(game).GoToExpedition();
        ExpeditionSceneGoalHint.Get()!.ShowNode((IENodeWithHint)ExpeditionTrip.Scene.ExpeditionData![(FileId)task]!).Forget();
        game.App.Advance(4);
        ExpeditionEntityBehaviour[] signed = [.. ExpeditionPlayerMap.Get()!.Entities.Where(thing =>
            thing.ui.GetEntityTooltip<ExpeditionHintTooltip>() != null
            || thing is ExpeditionObstacleBehaviour { IsDiscovered: true, ObstacleTooltip.Shown: true })];
        Assert.InRange(signed.Length, 1, 5);
        Assert.Equal(isInSight, signed.All(thing => thing.IsDiscovered));
    }

    /// <summary>The search for the nearest obstacle multiplies distances by <c>distanceCoef</c>, so a high factor makes an obstacle seem farther.</summary>
    [Fact]
    public void RouteLeadsToTheEasierObstacle()
    {
        using var game = new StartedGame();
        new ExpeditionTrip(game).GoToExpedition();
        ExpeditionObstacleBehaviour[] things = [.. Nearest];
        var hard = things[0].Data;
        Assert.Equal(hard, FindTarget());
        hard.distanceCoef = 100;
        try
        {
            Assert.NotEqual(hard, FindTarget());
        }
        finally
        {
            hard.distanceCoef = 1;
        }

        ExpeditionEntityData FindTarget() => ExpeditionRoute.Find(ExpeditionSceneGrid.Get()!, 2, Avatar.LastPosition!.Value, things)!.Targets[0].Data;
    }

    /// <summary>The player completes a task while the hint marks the obstacles of another. The hint must stay, and the game must be able to restart.</summary>
    [Fact]
    public void HintStaysWhileTasksProgress()
    {
        using var game = new StartedGame(frameTime: .1f);
        new ExpeditionTrip(game).GoToExpedition();
        game.App.Await(new CompleteNodes { nodes = [10, 11, 12] }.WaitForServerApprove());
        var task = ExpeditionTrip.Scene.ExpeditionData![(FileId)21]!;
        game.App.Until(() => Expeditions.InstanceReadonly.GetNodeState(task) == NodeState.InProgress);
        game.App.Await(ScreenController.Instance.CloseAllScreens());
        var hint = ExpeditionSceneGoalHint.Get()!;
        var showing = hint.ShowNode((IENodeWithHint)task);
        game.App.Advance(.2f);
        game.App.Await(new CompleteNodes { nodes = [22] }.WaitForServerApprove());
        game.App.Await(showing);
        game.App.Advance(1);
        Assert.True(hint.HintShown);
        Assert.Contains(ExpeditionPlayerMap.Get()!.Entities, thing => thing is ExpeditionObstacleBehaviour { ObstacleTooltip.Shown: true });
        game.App.Await(Initialization.RestartGame());
    }

    /// <summary>An obstacle's model doesn't fill its cells completely, so the player can click beside the model.</summary>
    [Fact]
    public void ClickAnywhereOnACellHitsItsObstacle()
    {
        using var game = new StartedGame();
        new ExpeditionTrip(game).GoToExpedition();
        foreach (var thing in Nearest.Take(5).ToArray())
        {
            WorldController.Instance!.CameraController.SetCameraPosition(thing.Object.WorldPosition);
            game.App.Frames(2);
            foreach (var cell in thing.Cells)
                Assert.NotNull(ExpeditionTrip.Scene.RaycastTap(ToScreen(ExpeditionSceneGrid.GetCellCenter(cell))));
        }
    }

    /// <summary>The avatar's position must change smoothly where the shore and the bridge meet.</summary>
    [Fact]
    public void AvatarWalksSmoothlyOntoABridge()
    {
        using var game = new StartedGame(frameTime: .05f);
        var trip = new ExpeditionTrip(game);
        trip.GoToExpedition();
        game.App.Await(new BeginBridge { isFinished = true }.WaitForServerApprove());
        trip.GoHome();
        trip.GoToExpedition();
        game.App.Await(ScreenController.Instance.CloseAllScreens());
        var bridge = ExpeditionPlayerMap.Get()!.GetEntity(BeginBridge.Bridge.sceneRef)!;
        var grid = ExpeditionSceneGrid.Get()!;
        var shore = grid.gridRect.Cells
            .Where(cell => grid[cell].CanMoveAvatar && !bridge.Cells.Contains(cell))
            .MinBy(cell => GridHelper.GetDistance(cell, bridge.Position));
        Assert.True(game.App.Await(Avatar.MoveTo(shore)));
        foreach (var goal in (Vector2Int[])[bridge.Cells.MaxBy(cell => GridHelper.GetDistance(cell, shore)), shore])
        {
            var before = Avatar.AvatarPosition;
            var going = Avatar.MoveTo(goal);
            game.App.Until(() =>
            {
                Assert.InRange(Vector3.Distance(before, Avatar.AvatarPosition), 0, .3f);
                before = Avatar.AvatarPosition;
                return going.IsCompleted;
            });
        }
    }

    /// <summary>Driftwood exists only in the expedition and isn't sold. The popup sells other missing items only to players with enough driftwood.</summary>
    /// <param name="driftwood">The amount of driftwood that the player has found. The construction needs 26.</param>
    /// <param name="popup">The type of the popup that opens.</param>
    [Theory]
    [InlineData(25, typeof(ExpeditionResourcesPopup))]
    [InlineData(26, typeof(NotEnoughResourcesPopup))]
    public void ConstructionSiteSellsOnlyItemsFromHome(int driftwood, Type popup)
    {
        using var game = new StartedGame();
        new ExpeditionTrip(game).GoToExpedition();
        var light = (ENodeNeedResources)ExpeditionTrip.Scene.ExpeditionData![(FileId)32]!;
        game.App.Await(new CompleteNodes { nodes = [10], yields = driftwood }.WaitForServerApprove());
        UserGlobal.EnsureEnough(light.steps[0].resources, LocationType.Expedition).Forget();
        game.App.Until(() => ScreenController.Instance.Peek()!.GetType() == popup);
    }

    /// <summary>The player builds the camp, two lanterns, the workshop, a bridge and the stairs.</summary>
    [Fact]
    public void ExpeditionCanBePlayedWithClicksFromTheCampToTheStairs()
    {
        using var game = new StartedGame(frameTime: .1f);
        game.RestartLater(Duration.Zero, wallet => wallet.level = 16);
        new ExpeditionTrip(game).GoToExpedition();
        new ExpeditionPlayer(game).PlayUntil(ExpeditionSystem.Here!.Data[(FileId)111]!);
    }

    [Fact]
    public void PlayerWithoutEnergyIsOfferedSomeAndCanContinue()
    {
        using var game = new StartedGame();
        new ExpeditionTrip(game).GoToExpedition(energy: 0, all: true);
        var thing = Nearest.First();
        ExpeditionSceneDemolitionQueue.Get()!.AddToQueue(thing);
        var counter = MainScreen.Instance!.Part<ExpeditionUIRoot>().Energy;
        game.App.Until(() => counter.Tooltip is { Object.IsLive: true }, 20);
        game.App.Until(() => !ExpeditionSceneDemolitionQueue.Get()!.IsActive);
        game.App.Advance(.5f);
        // A rewarded video replaces the second offer while one is available.
        Assert.NotEqual(counter.Tooltip!.AdvButton.Object.IsLive, counter.Tooltip.DefaultOfferButton.Object.IsLive);
        var (cash, price) = (Inventory.InstanceReadonly.cash, counter.Tooltip.DynamicOfferButton.Price);
        game.App.Click(counter.Tooltip.DynamicOfferButton.Rect);
        game.App.Advance(1);
        Assert.Equal((true, price), (Energy.IsFilled, $"{cash - Inventory.InstanceReadonly.cash}"));
        ExpeditionSceneDemolitionQueue.Get()!.AddToQueue(thing);
        game.App.Until(() => !thing.Spawned, 20);
    }

    [Fact]
    public void PartlyClearedObstacleCostsOnlyTheRest()
    {
        using var game = new StartedGame();
        new ExpeditionTrip(game).GoToExpedition(energy: 1, all: true);
        var thing = Nearest.First(thing => thing.Data.EnergyCost.amount > 1);
        ExpeditionSceneDemolitionQueue.Get()!.AddToQueue(thing);
        game.App.Until(() => !ExpeditionSceneDemolitionQueue.Get()!.IsActive, 20);
        Assert.Equal((0, true), (Inventory.InstanceReadonly.expeditionEnergy, thing.Spawned));
        thing.Tap();
        game.App.Advance(.5f);
        Assert.Equal(thing.Data.EnergyCost.amount - 1, thing.ObstacleTooltip!.Object.GetBelow<ItemStackView>()!.Data.amount);
    }

    [Fact]
    public void EnergyRefillsDuringTheExpedition()
    {
        using var game = new StartedGame();
        new ExpeditionTrip(game).GoToExpedition(energy: 0, all: true);
        var counter = MainScreen.Instance!.Part<ExpeditionUIRoot>().Energy.Object.GetBelow<Counter>()!;
        Assert.Equal("0", counter.Text);
        game.GoTo(Energy.Updated + Energy.GetAccumulationDuration() + Duration.Seconds(1));
        game.App.Advance(1);
        Assert.Equal("1", counter.Text);
    }

    [Fact]
    public void FinishedBridgeIsMarkedWithoutARestart()
    {
        using var game = new StartedGame(frameTime: .1f);
        var bridge = StartBridge(game);
        game.GoTo(((ENodeNeedResourcesBehaviour)bridge.NodeProgress!).NextFinish + Duration.Seconds(1));
        game.App.Advance(1);
        Assert.NotNull(bridge.ui.GetEntityTooltip<ExpeditionFactoryEntityTooltip>());
    }

    [Fact]
    public void ConstructionTimeIsShownAgainAfterTheSpeedupTooltipCloses()
    {
        using var game = new StartedGame(frameTime: .1f);
        var bridge = StartBridge(game);
        game.App.Until(() => bridge.ui.GetEntityTooltip<ExpeditionBuildTooltip>() != null);
        // Waits until the game has introduced all new tasks.
        game.App.Advance(10);
        ((ExpeditionBuildingBehaviour)bridge).ShowSpeedupTooltip(Timestamp.Now + Duration.Minutes(15), Duration.Minutes(15));
        game.App.Advance(.5f);
        Assert.Null(bridge.ui.GetEntityTooltip<ExpeditionBuildTooltip>());
        bridge.ui.GetEntityTooltip<SpeedupTooltip>()!.Close();
        game.App.Until(() => bridge.ui.GetEntityTooltip<ExpeditionBuildTooltip>() is { Shown: true }, 5);
    }

    /// <summary>When the clouds above the construction site disappear, its tooltip must appear, although the construction hasn't progressed.</summary>
    [Fact]
    public void ConstructionSiteShowsItsCostAsSoonAsItIsDiscovered()
    {
        using var game = new StartedGame(frameTime: .1f);
        new ExpeditionTrip(game).GoToExpedition();
        game.App.Await(new CompleteNodes { nodes = [.. BeginBridge.Bridge.owner.elements.Select(node => (int)node.fileId).Where(node => node < 50)] }
            .WaitForServerApprove());
        var bridge = ExpeditionPlayerMap.Get()!.GetEntity(BeginBridge.Bridge.sceneRef)!;
        game.App.Until(() => bridge.NodeProgress != null);
        Assert.False(bridge.IsDiscovered);
        ExpeditionObstacleBehaviour[] things = [.. ExpeditionPlayerMap.Get()!.Entities.OfType<ExpeditionObstacleBehaviour>()];
        foreach (var thing in things)
            thing.Despawn();
        EventManager.Instance.Dispatch(new ExpeditionObstacleBehaviour.ClearObstacleEvent(things[0], fullClear: true));
        Assert.True(bridge.IsDiscovered);
        string before = ReadCost();
        game.App.Await(new ChangeInventory { stacks = [.. BeginBridge.Bridge.steps[0].resources.Where(stack => stack.stackType == StackType.Item)] }
            .WaitForServerApprove());
        game.App.Frames(2);
        Assert.NotEqual(before, ReadCost());

        string ReadCost() => string.Join(
            ' ', bridge.ui.GetEntityTooltip<ExpeditionBuildTooltip>()!.Object.AllBelow<Label>().ToArray().Select(label => label.Text));
    }

    [Fact]
    public void ItemsFoundOnTheExpeditionArentForSale()
    {
        using var game = new StartedGame();
        var answer = UserGlobal.EnsureEnough(ItemStack.ExpeditionCommonItem(GameData.All<ExpeditionCommonItemData>().First(), 2), LocationType.Expedition);
        game.App.Until(() => ScreenController.Instance.Peek() is ExpeditionResourcesPopup);
        Assert.False(game.App.Await(answer));
    }

    [Fact]
    public void ExpeditionSceneIsFreedWhenThePlayerGoesHome()
    {
        using var game = new StartedGame();
        var trip = new ExpeditionTrip(game);
        var kept = new List<WeakReference>();
        for (int i = 0; i < 4; i++)
        {
            trip.GoToExpedition();
            kept.Add(Remember());
            trip.GoHome();
        }
        trip.GoToExpedition();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.Equal(0, kept.Count(scene => scene.IsAlive));
    }

    static CurrencyAmount Energy => Inventory.InstanceReadonly.currency[CurrencyType.ExpeditionEnergy];

    /// <summary>Takes the player to an expedition on which the first bridge is being built.</summary>
    /// <returns>The bridge.</returns>
    static ExpeditionEntityBehaviour StartBridge(StartedGame game)
    {
        var trip = new ExpeditionTrip(game);
        trip.GoToExpedition();
        game.App.Await(new BeginBridge().WaitForServerApprove());
        trip.GoHome();
        trip.GoToExpedition();
        game.App.Await(ScreenController.Instance.CloseAllScreens());
        return ExpeditionPlayerMap.Get()!.GetEntity(BeginBridge.Bridge.sceneRef)!;
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference Remember() => new(WorldController.Instance!.CurrentScene);

    static Vector2 ToScreen(Vector3 position) => WorldController.Instance!.WorldToScreenPos(position);

    /// <summary>Completes nodes of the expedition, and clears some logs, which gives the player driftwood.</summary>
    sealed class CompleteNodes : Module<Expeditions>.Request
    {
        public int[] nodes = [];
        public int yields;

        protected override void Process(Expeditions expeditions)
        {
            expeditions.TryGetExpeditionProgress(BeginBridge.Bridge.owner, out var run);
            foreach (int node in nodes)
                run!.completed[(FileId)node] = true;
            var logs = (ENodeClearObstacle)run!.Data[(FileId)21]!;
            ExpeditionObstacles.Instance.FlushCleared(run.Data.AllScenes.First(), [.. logs.obstacles.Take(yields).Select(log => log.id)]);
        }
    }

    /// <summary>Clears all obstacles on the first map, and starts building the first bridge. Finishes the bridge if <see cref="isFinished"/> is true.</summary>
    sealed class BeginBridge : Module<Expeditions>.Request
    {
        public bool isFinished;

        public static ENodeNeedResources Bridge => (ENodeNeedResources)GameData.All<ExpeditionData>().Single(data => data.name == "upriver")[(FileId)51]!;

        protected override void Process(Expeditions expeditions)
        {
            var map = Bridge.owner.AllScenes.First();
            ExpeditionObstacles.Instance.FlushCleared(map,
                [.. map.places.Where(group => group.entity is ExpeditionObstacleData).SelectMany(group => group.ids)]);
            expeditions.TryGetExpeditionProgress(Bridge.owner, out var run);
            foreach (var node in Bridge.owner.elements.Where(node => (int)node.fileId < 50))
                run!.completed[node.fileId] = true;
            Inventory.Instance.Award(Bridge.steps[0].resources.Where(stack => stack.stackType == StackType.Item), false, TransactionSource.Cheat);
            var work = (ENodeNeedResourcesProgress)ExpeditionNodeProgress.Create(Bridge);
            work.UpdateProgress(finishTimer: false, cash: -1);
            if (isFinished)
                run!.completed[Bridge.fileId] = true;
            else
                run!.progress[Bridge.fileId] = work;
        }
    }
}
