using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Client.Tests;

// The tests of the map on which the expedition upriver takes place, with a class for each topic.

/// <summary>Tests how the avatar walks on the map, and how the player clears obstacles.</summary>
public sealed class ExpeditionMapTests : UpriverTests
{
    public ExpeditionMapTests() => new ExpeditionTrip(Game).GoToExpedition();

    static ExpeditionSceneGrid Grid => ExpeditionSceneGrid.Get()!;

    /// <summary>The first click shows the price in a tooltip, and the second one makes the avatar go there and clear the obstacle.</summary>
    [Fact]
    public void TwoClicksClearAnObstacleAndOpenTheLandBehindIt()
    {
        int energy = Inventory.InstanceReadonly.expeditionEnergy;
        var obstacle = NearestObstacles.First();
        Click(obstacle);
        App.Advance(.5f);
        Assert.True(obstacle.ObstacleTooltip!.Shown);
        Click(obstacle);
        App.Until(() => !obstacle.Spawned, 20);
        Assert.Equal(energy - obstacle.Data.EnergyCost.amount, Inventory.InstanceReadonly.expeditionEnergy);
        Assert.True(ExpeditionScenes.InstanceReadonly.IsCleared(ExpeditionTrip.Scene.SceneData, obstacle.SceneId));
        Assert.All(obstacle.Cells, cell => Assert.True(Grid[cell].CanMoveAvatar));

        // The avatar can walk to where the obstacle was.
        Assert.NotEqual(obstacle.Position, Avatar.LastPosition);
        App.Click(GetScreenPosition(ExpeditionSceneGrid.GetCellCenter(obstacle.Position)));
        App.Until(() => Avatar.LastPosition == obstacle.Position, 10);

        // Slightly above the ground, so that the click hits the model.
        void Click(ExpeditionObstacleBehaviour what) => App.Click(GetScreenPosition(what.Object.WorldPosition + new Vector3(0, .1f, 0)));
    }

    /// <summary>While the tooltip is opening or closing, clicks on it must not reach the obstacle behind it.</summary>
    [Fact]
    public void ClickOnAnObstacleTooltipReachesNothingBehindIt()
    {
        const int openFrames = 10;
        var obstacle = NearestObstacles.First();
        obstacle.Tap();
        App.Frames();
        var hit = new List<SceneObject>();
        int frames = 0;
        for (; obstacle.ObstacleTooltip is { Object.IsLive: true } tooltip; frames++)
        {
            // The tooltip closes as soon as it is no longer selected.
            if (frames == openFrames)
                Engine.App.Pointers.Selected = null;
            Engine.App.Pointers.Find(App.Center(tooltip.Object.GetBelow<Bubble>()!.Rect), hit);
            Assert.True(hit[0] == tooltip.Object || hit[0].IsBelow(tooltip), $"{hit[0].Name} in frame {frames}");
            App.Frames();
        }
        // The closing animation takes some frames, too.
        Assert.InRange(frames, openFrames + 2, openFrames + 20);
    }

    /// <summary>An obstacle's model doesn't fill its cells completely, so the player can click beside the model.</summary>
    [Fact]
    public void ClickAnywhereOnACellHitsItsObstacle()
    {
        foreach (var obstacle in NearestObstacles.Take(5).ToArray())
        {
            WorldController.Instance!.CameraController.SetCameraPosition(obstacle.Object.WorldPosition);
            App.Frames(2);
            foreach (var cell in obstacle.Cells)
                Assert.NotNull(ExpeditionTrip.Scene.RaycastTap(GetScreenPosition(ExpeditionSceneGrid.GetCellCenter(cell))));
        }
    }

    /// <summary>The obstacle is under clouds, and there is no other obstacle that the player could clear to get there.</summary>
    [Fact]
    public void ObstacleUnderCloudsSaysThatItCantBeReached()
    {
        var map = ExpeditionPlayerMap.Get()!;
        var hidden = map.Entities.OfType<ExpeditionObstacleBehaviour>().First(obstacle => !obstacle.IsDiscovered);
        // Removes all other objects from the map, but not the clouds.
        foreach (var other in map.Entities.Where(other => other != hidden).ToArray())
            other.Despawn();
        hidden.Show();
        hidden.Tap();
        App.Until(() => ExpeditionTrip.Scene.UI.Object.AllBelow<Label>().ToArray().Any(label => label.Text.StartsWith("Nobody has been there")), 10);
    }

    /// <summary>The search for the nearest obstacle multiplies distances by <c>distanceCoef</c>, so a high factor makes an obstacle seem farther.</summary>
    [Fact]
    public void RouteLeadsToTheEasierObstacle()
    {
        ExpeditionObstacleBehaviour[] obstacles = [.. NearestObstacles];
        var nearest = obstacles[0].Data;
        Assert.Equal(nearest, FindTarget());
        // This test has its own records, so the change needn't be undone.
        nearest.distanceCoef = 100;
        Assert.NotEqual(nearest, FindTarget());

        ExpeditionEntityData FindTarget() =>
            ExpeditionRoute.Find(Grid, ExpeditionTrip.Scene.SceneData.passSize, Avatar.LastPosition!.Value, obstacles)!.Targets[0].Data;
    }

    /// <summary>The player sends the avatar away and, a second later, back to where it started, or to a cell beside that.</summary>
    [Theory]
    [InlineData(0), InlineData(1)]
    public void AvatarTurnsBackImmediately(int cellsBesideTheStart)
    {
        // On much longer paths, the avatar disappears for a part of the path, and can't turn back.
        const int mostCells = 10;
        var start = Avatar.LastPosition!.Value;
        // GetDistance returns the square of the distance.
        var far = Grid.gridRect.Cells
            .Where(cell => Grid[cell].CanMoveAvatar && GridHelper.GetDistance(cell, start) < mostCells * mostCells)
            .MaxBy(cell => GridHelper.GetDistance(cell, start));
        var going = Avatar.MoveTo(far);
        App.Advance(1);
        float farthest = GetDistanceFromStart();

        var goal = start + GridHelper.Directions.First(step => Grid[start + step].CanMoveAvatar) * cellsBesideTheStart;
        var returning = Avatar.MoveTo(goal);
        App.Until(() =>
        {
            Assert.InRange(GetDistanceFromStart(), 0, farthest + .2f);
            return returning.IsCompleted;
        });
        // Only the second walk has reached its goal.
        Assert.Equal((false, true), (App.Await(going), App.Await(returning)));
        Assert.Equal(goal, Avatar.LastPosition!.Value);

        float GetDistanceFromStart() => Vector3.Distance(Avatar.AvatarPosition, ExpeditionSceneGrid.GetCellCenter(start));
    }

    static Vector2 GetScreenPosition(Vector3 position) => WorldController.Instance!.WorldToScreenPos(position);
}

/// <summary>Tests the energy that the player needs to clear obstacles: what happens without it, how the player buys it, and how it refills.</summary>
public sealed class ExpeditionEnergyTests : UpriverTests
{
    static CurrencyAmount Energy => Inventory.InstanceReadonly.currency[CurrencyType.ExpeditionEnergy];
    static ExpeditionSceneDemolitionQueue Queue => ExpeditionSceneDemolitionQueue.Get()!;

    /// <summary>The offer opens automatically when the avatar reaches the obstacle. The player may still be clicking at that moment.</summary>
    [Fact]
    public void OfferForEnergyIgnoresClicksRightAfterItOpens()
    {
        GoToExpedition(energy: 0);
        var obstacle = NearestObstacles.First(obstacle => obstacle.Data.EnergyCost.amount > 0);
        obstacle.Tap();
        App.Advance(.5f);
        obstacle.Tap();
        var button = WaitForOffers().DynamicOfferButton;
        // Each click makes the offer wait again until the player stops clicking.
        for (int i = 0; i < 4; i++)
        {
            App.Advance(.3f);
            App.Click(App.Center(button.Rect));
        }
        Assert.Equal(0, Energy.Count);
        // Waits until the button accepts clicks.
        App.Click(button.Rect);
        App.Until(() => Energy.Count > 0);
    }

    /// <summary>The first offer fills up the energy, and the second one adds a fixed amount.</summary>
    [Fact]
    public void BothOffersForEnergyCostTheirPrice()
    {
        GoToExpedition(energy: 0);
        Queue.AddToQueue(NearestObstacles.First());
        var offers = WaitForOffers();
        // A rewarded video replaces the second offer while one is available.
        Assert.NotEqual(offers.AdvButton.Object.IsLive, offers.DefaultOfferButton.Object.IsLive);
        Buy(offers.DynamicOfferButton);
        Assert.True(Energy.IsFilled);
        Buy(offers.DefaultOfferButton);

        void Buy(BlockButton offer)
        {
            App.Advance(.5f);
            var (cash, price) = (Inventory.InstanceReadonly.cash, offer.Price);
            ClickAndWait(offer.Rect);
            Assert.Equal(price, $"{cash - Inventory.InstanceReadonly.cash}");
        }
    }

    [Fact]
    public void PlayerWithoutEnergyCanContinueAfterBuyingSome()
    {
        GoToExpedition(energy: 0);
        var obstacle = NearestObstacles.First();
        Queue.AddToQueue(obstacle);
        var offers = WaitForOffers();
        App.Until(() => !Queue.IsActive);
        App.Advance(.5f);
        ClickAndWait(offers.DynamicOfferButton.Rect);
        Queue.AddToQueue(obstacle);
        App.Until(() => !obstacle.Spawned, 20);
    }

    [Fact]
    public void PartlyClearedObstacleCostsOnlyTheRest()
    {
        GoToExpedition(energy: 1);
        var obstacle = NearestObstacles.First(obstacle => obstacle.Data.EnergyCost.amount > 1);
        Queue.AddToQueue(obstacle);
        App.Until(() => !Queue.IsActive, 20);
        Assert.Equal((0, true), (Energy.Count, obstacle.Spawned));
        obstacle.Tap();
        App.Advance(.5f);
        Assert.Equal(obstacle.Data.EnergyCost.amount - 1, obstacle.ObstacleTooltip!.Object.GetBelow<ItemStackView>()!.Data.amount);
    }

    [Fact]
    public void EnergyRefillsDuringTheExpedition()
    {
        GoToExpedition(energy: 0);
        var counter = Hud.Energy.Object.GetBelow<Counter>()!;
        Assert.Equal("0", counter.Text);
        Game.GoTo(Energy.Updated + Energy.GetAccumulationDuration() + Duration.Seconds(1));
        App.Advance(1);
        Assert.Equal("1", counter.Text);
    }

    /// <summary>Takes the player to the expedition with this much energy, and with enough diamonds to buy more.</summary>
    void GoToExpedition(int energy)
    {
        new ExpeditionTrip(Game).GoToExpedition(energy, all: true);
        App.Await(new ChangeInventory { stacks = [ItemStack.Cash(1000)] }.WaitForServerApprove());
    }

    /// <summary>Waits until the avatar has reached an obstacle without enough energy to clear it, and the game offers some.</summary>
    BuyEnergyTooltip WaitForOffers()
    {
        App.Until(() => Hud.Energy.Tooltip is { Object.IsLive: true }, 20);
        return Hud.Energy.Tooltip!;
    }
}

/// <summary>Tests the hints that lead the player to the obstacles and buildings of a task.</summary>
public sealed class ExpeditionHintTests() : UpriverTests(new(frameTime: .1f))
{
    static ExpeditionSceneGoalHint Hint => ExpeditionSceneGoalHint.Get()!;

    /// <summary>A task can have hundreds of obstacles, most of them hidden under clouds. The hint marks only a few that are near.</summary>
    /// <param name="task">The id of the task in the expedition.</param>
    /// <param name="isInSight">Whether the player has already discovered all marked obstacles.</param>
    [Theory]
    [InlineData(Reeds, true)]
    [InlineData(OddThings, false)]
    public void HintForATaskMarksOnlyNearbyObstacles(FileId task, bool isInSight)
    {
        new ExpeditionTrip(Game).GoToExpedition();
        Hint.ShowNode((IENodeWithHint)Upriver[task]!).Forget();
        App.Advance(4);
        ExpeditionEntityBehaviour[] marked = [.. ExpeditionPlayerMap.Get()!.Entities.Where(thing =>
            thing.ui.GetEntityTooltip<ExpeditionHintTooltip>() != null || thing.IsDiscovered && HasTooltip(thing))];
        Assert.InRange(marked.Length, 1, 5);
        Assert.Equal(isInSight, marked.All(thing => thing.IsDiscovered));
    }

    /// <summary>The player completes a task while the hint marks the obstacles of another. The hint must stay, and the game must be able to restart.</summary>
    [Fact]
    public void HintStaysWhileTasksProgress()
    {
        new ExpeditionTrip(Game).GoToExpedition();
        Complete(CampQuest, Grass, Tent);
        App.Until(() => GetState(Driftwood) == NodeState.InProgress);
        App.Await(ScreenController.Instance.CloseAllScreens());
        var showing = Hint.ShowNode((IENodeWithHint)Upriver[Driftwood]!);
        App.Advance(.2f);
        Complete(Reeds);
        App.Await(showing);
        App.Advance(1);
        Assert.True(Hint.HintShown);
        Assert.Contains(ExpeditionPlayerMap.Get()!.Entities, HasTooltip);
        App.Await(Initialization.RestartGame());
    }

    /// <summary>The player builds the camp, the workshop, a bridge and the stairs, lights two lamps, and finds the third one.</summary>
    [Fact]
    public void ExpeditionCanBePlayedWithClicksFromTheCampToTheStairs()
    {
        const FileId thirdLampFound = (FileId)111;
        Game.RestartLater(Duration.Zero, wallet => wallet.level = Upriver.level);
        new ExpeditionTrip(Game).GoToExpedition();
        // ExpeditionPlayer follows the hints if the avatar can't reach any obstacle of the current tasks.
        new ExpeditionPlayer(Game).PlayUntil(Upriver[thirdLampFound]!);
    }

    /// <summary>Returns whether an entity is an obstacle that shows its price. The hint marks obstacles in this way.</summary>
    static bool HasTooltip(ExpeditionEntityBehaviour thing) => thing is ExpeditionObstacleBehaviour { ObstacleTooltip.Shown: true };
}

/// <summary>Tests which items the player can buy during the expedition. Those that exist only there aren't sold.</summary>
public sealed class ExpeditionPurchaseTests : UpriverTests
{
    /// <summary>To repair a lamp, the player needs driftwood, which isn't sold, and butter. The game sells butter only if no driftwood is missing.</summary>
    /// <param name="missingDriftwood">How much driftwood the player lacks.</param>
    /// <param name="popup">The type of the popup that opens.</param>
    [Theory]
    [InlineData(1, typeof(ExpeditionResourcesPopup))]
    [InlineData(0, typeof(NotEnoughResourcesPopup))]
    public void ConstructionSiteSellsOnlyItemsFromHome(int missingDriftwood, Type popup)
    {
        new ExpeditionTrip(Game).GoToExpedition();
        var price = ((ENodeNeedResources)Upriver[LampRepaired]!).steps[0].resources;
        int driftwood = price.Single(stack => stack.stackType == StackType.ExpeditionItem).amount;
        App.Await(new ClearDriftwood { count = driftwood - missingDriftwood }.WaitForServerApprove());
        Complete(CampQuest);
        UserGlobal.EnsureEnough(price, LocationType.Expedition).Forget();
        App.Until(() => Top.GetType() == popup);
    }

    [Fact]
    public void ItemsFoundOnTheExpeditionArentForSale()
    {
        var found = ItemStack.ExpeditionCommonItem(GameData.All<ExpeditionCommonItemData>().First(), 2);
        var canPay = UserGlobal.EnsureEnough(found, LocationType.Expedition);
        App.Until(() => Top is ExpeditionResourcesPopup);
        Assert.False(App.Await(canPay));
    }

    /// <summary>Clears logs of driftwood. The player gets one piece for each.</summary>
    sealed class ClearDriftwood : Module<Expeditions>.Request
    {
        public int count;

        protected override void Process(Expeditions expeditions)
        {
            var logs = ((ENodeClearObstacle)Upriver[Driftwood]!).obstacles;
            ExpeditionObstacles.Instance.FlushCleared(Upriver.AllScenes.First(), [.. logs.Take(count).Select(log => log.id)]);
        }
    }
}

/// <summary>Tests the first bridge, from its construction site under clouds to the finished bridge.</summary>
public sealed class ExpeditionBridgeTests() : UpriverTests(new(frameTime: .05f))
{
    static ENodeNeedResources Construction => (ENodeNeedResources)Upriver[Bridge]!;
    static ExpeditionBuildingBehaviour Site => (ExpeditionBuildingBehaviour)Find(Construction.sceneRef);

    /// <summary>The ids of all nodes before the quest of the bridge.</summary>
    static IEnumerable<FileId> EarlierNodes => Upriver.elements.Select(node => node.fileId).Where(node => node < BridgeQuest);

    /// <summary>The items that the construction needs and that the player can bring from home.</summary>
    static IEnumerable<ItemStack> ItemsFromHome => Construction.steps[0].resources.Where(stack => stack.stackType == StackType.Item);

    /// <summary>When the clouds above the construction site disappear, its tooltip must appear, although the construction hasn't progressed.</summary>
    [Fact]
    public void ConstructionSiteShowsItsCostAsSoonAsItIsDiscovered()
    {
        new ExpeditionTrip(Game).GoToExpedition();
        Complete([.. EarlierNodes]);
        App.Until(() => Site.NodeProgress != null);
        Assert.False(Site.IsDiscovered);
        ExpeditionObstacleBehaviour[] obstacles = [.. ExpeditionPlayerMap.Get()!.Entities.OfType<ExpeditionObstacleBehaviour>()];
        foreach (var obstacle in obstacles)
            obstacle.Despawn();
        // The clouds are only updated after this event.
        EventManager.Instance.Dispatch(new ExpeditionObstacleBehaviour.ClearObstacleEvent(obstacles[0], fullClear: true));
        Assert.True(Site.IsDiscovered);

        // The tooltip shows the cost, and how much of it the player has.
        string before = ReadCost();
        App.Await(new ChangeInventory { stacks = [.. ItemsFromHome] }.WaitForServerApprove());
        App.Frames(2);
        Assert.NotEqual(before, ReadCost());

        static string ReadCost() =>
            string.Join(' ', Site.ui.GetEntityTooltip<ExpeditionBuildTooltip>()!.Object.AllBelow<Label>().ToArray().Select(label => label.Text));
    }

    [Fact]
    public void ConstructionTimeIsShownAgainAfterTheSpeedupTooltipCloses()
    {
        GoToBridge(isFinished: false);
        App.Until(() => Site.ui.GetEntityTooltip<ExpeditionBuildTooltip>() != null);
        // Waits until the game has introduced all new tasks.
        App.Advance(10);
        var duration = Construction.steps[0].duration;
        Site.ShowSpeedupTooltip(Timestamp.Now + duration, duration);
        App.Advance(.5f);
        Assert.Null(Site.ui.GetEntityTooltip<ExpeditionBuildTooltip>());
        Site.ui.GetEntityTooltip<SpeedupTooltip>()!.Close();
        App.Until(() => Site.ui.GetEntityTooltip<ExpeditionBuildTooltip>() is { Shown: true }, 5);
    }

    [Fact]
    public void FinishedBridgeIsMarkedWithoutARestart()
    {
        GoToBridge(isFinished: false);
        Game.GoTo(((ENodeNeedResourcesBehaviour)Site.NodeProgress!).NextFinish + Duration.Seconds(1));
        App.Advance(1);
        Assert.NotNull(Site.ui.GetEntityTooltip<ExpeditionFactoryEntityTooltip>());
    }

    /// <summary>The avatar's position must change smoothly where the shore and the bridge meet.</summary>
    [Fact]
    public void AvatarWalksSmoothlyOntoABridge()
    {
        // The avatar walks less than this in a frame, in world units.
        const float mostPerFrame = .3f;
        GoToBridge(isFinished: true);
        var grid = ExpeditionSceneGrid.Get()!;
        var bridge = Site;
        var shore = grid.gridRect.Cells
            .Where(cell => grid[cell].CanMoveAvatar && !bridge.Cells.Contains(cell))
            .MinBy(cell => GridHelper.GetDistance(cell, bridge.Position));
        var farEnd = bridge.Cells.MaxBy(cell => GridHelper.GetDistance(cell, shore));
        Assert.True(App.Await(Avatar.MoveTo(shore)));
        foreach (var goal in (Vector2Int[])[farEnd, shore])
        {
            var before = Avatar.AvatarPosition;
            var walking = Avatar.MoveTo(goal);
            App.Until(() =>
            {
                Assert.InRange(Vector3.Distance(before, Avatar.AvatarPosition), 0, mostPerFrame);
                before = Avatar.AvatarPosition;
                return walking.IsCompleted;
            });
        }
    }

    /// <summary>Takes the player to an expedition on which the bridge is being built, or is already finished.</summary>
    void GoToBridge(bool isFinished)
    {
        var trip = new ExpeditionTrip(Game);
        trip.GoToExpedition();
        App.Await(new BeginBridge { isFinished = isFinished }.WaitForServerApprove());
        // The cleared obstacles disappear only when the map loads again.
        trip.GoHome();
        trip.GoToExpedition();
        App.Await(ScreenController.Instance.CloseAllScreens());
    }

    /// <summary>Clears all obstacles on the map, completes everything before the bridge, and starts or finishes its construction.</summary>
    sealed class BeginBridge : Module<Expeditions>.Request
    {
        public bool isFinished;

        protected override void Process(Expeditions expeditions)
        {
            var map = Upriver.AllScenes.First();
            var obstacles = map.places.Where(group => group.entity is ExpeditionObstacleData).SelectMany(group => group.ids);
            ExpeditionObstacles.Instance.FlushCleared(map, [.. obstacles]);
            expeditions.TryGetExpeditionProgress(Upriver, out var run);
            foreach (var node in EarlierNodes)
                run!.completed[node] = true;
            Inventory.Instance.Award(ItemsFromHome, false, TransactionSource.Cheat);
            var work = (ENodeNeedResourcesProgress)ExpeditionNodeProgress.Create(Construction);
            // Pays for the construction. The number of diamonds only matters for a speedup.
            work.UpdateProgress(finishTimer: false, cash: -1);
            if (isFinished)
                run!.completed[Bridge] = true;
            else
                run!.progress[Bridge] = work;
        }
    }
}
