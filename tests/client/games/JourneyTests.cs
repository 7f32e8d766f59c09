/*
 * Plays one expedition through the client's interface and checks its quests, tutorials, rewards,
 * lunches and counters. A test enters the expedition with StartExpedition, ExpeditionTrip or
 * OpenLunchTable, then changes its state by clicks, by calls on the behaviours, or by requests
 * such as CompleteNodes, which skip the work in the scene. Requests, animations and screens take
 * time, so the tests poll with App.Until for one state before they start the step that depends on
 * it. Nodes are addressed by number: quest 10 is completed by node 11, which clears three patches
 * of grass, and node 12, which builds a tent.
 */
using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Plays the expedition upriver.</summary>
public sealed class JourneyTests : GameTests
{
    /// <summary>
    /// Single throws unless exactly one expedition has this name, so a renamed or duplicated one
    /// fails here at once.
    /// </summary>
    static ExpeditionData Upriver => GameData.All<ExpeditionData>().Single(data => data.name == "upriver");

    /// <summary>
    /// Looked up again on each access, so it also finds the HUD that exists after a restart. It
    /// needs a MainScreen.
    /// </summary>
    static ExpeditionUIRoot Hud => MainScreen.Instance!.Object.GetBelow<ExpeditionUIRoot>()!;

    static NodeState State(int number) => Expeditions.InstanceReadonly.GetNodeState(Upriver[(FileId)number]);

    /// <summary>
    /// Works only while the map of an expedition is loaded. A thing without an entity gives null in
    /// spite of the return type, and the caller then fails when it uses the result.
    /// </summary>
    static ExpeditionEntityBehaviour Find(SceneIdRef thing) => ExpeditionPlayerMap.Get()!.GetEntity(thing)!;

    /// <summary>
    /// Restarts the game at level 16, enters the expedition by its button, and returns as soon as
    /// the scene is there. The opening scenario may still be to come or running then, so tests that
    /// need the HUD call Game.SkipScene next. A test may call this again to restart midway.
    /// </summary>
    void StartExpedition()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 16);
        App.Click(App.Center(MainScreen.Instance!.Object.GetBelow<JourneyButton>()!.Target.Rect));
        App.Until(() => WorldController.Instance is { CurrentScene: ExpeditionScene });
    }

    [Fact]
    public void FirstQuestStartsWithItsScenarioAndAppearsInTheLogbook()
    {
        StartExpedition();
        Game.SkipScene();
        Assert.Equal(NodeState.InProgress, State(10));

        // Clear is called on the behaviours directly, so no clicks or tutorials are involved. Node
        // 11 counts as completed once these three are gone.
        foreach (var grass in ((ENodeClearObstacle)Upriver[(FileId)11]!).obstacles[..3])
            App.Await(((ExpeditionObstacleBehaviour)Find(grass)).Clear());
        App.Advance(1);
        Assert.Equal(NodeState.Completed, State(11));

        App.Click(Hud.QuestButton.Rect);
        App.Advance(1.5f);
        var tasks = Assert.IsType<ExpeditionQuestScreen>(Top).ActiveQuestView!.Object.AllBelow<SubtaskNodeProgressView>().ToArray();
        // Comparing whole sequences also checks the number and order of the tasks: there must be
        // exactly two, and only the second, still unfinished, may offer its button.
        Assert.Equal([false, true], tasks.Select(task => task.ShowButton.Object.IsLive));
    }

    [Fact]
    public void ExpeditionHasMusicAndTheSoundsOfWork()
    {
        StartExpedition();
        // Both conditions must hold in the same poll: the tune has to play while the scenario is
        // active. That is why the scenario is skipped only afterwards.
        App.Until(() => Scenario.Active.Count > 0
            && SceneMusic.Get()!.Object.AllBelow<AudioSource>().ToArray().Any(source => source is { isPlaying: true, clip.Name: "tune-lanterns" }));
        Game.SkipScene();
        foreach (var grass in ((ENodeClearObstacle)Upriver[(FileId)11]!).obstacles[..3])
        {
            // The grass goes through the demolition queue here, not straight to Clear, and the
            // next patch is queued only after the saw and then the sweep of this one were heard.
            ExpeditionSceneDemolitionQueue.Get()!.AddToQueue((ExpeditionObstacleBehaviour)Find(grass));
            App.Until(() => IsHeard("saw"), 20);
            App.Until(() => IsHeard("sweep"));
        }
        var tent = (ENodeNeedResources)Upriver[(FileId)12]!;
        // The tent waits for the grass, so that the sounds of clearing are over before the sound
        // of building is expected.
        App.Until(() => State(11) == NodeState.Completed);
        ((ENodeNeedResourcesBehaviour)ExpeditionSystem.GetNodeBehaviour(tent)!).CompleteNode(Find(tent.sceneRef), -1, needFinishTimer: false).Forget();
        // The completion above is not awaited, so this poll can catch the sound while the work is
        // still going on.
        App.Until(() => IsHeard("built"));

        // Sees a sound only while its emitter is in the runtime list, so it must be polled and not
        // checked once later.
        static bool IsHeard(string sound) => SoundEmitters.Runtime.Any(emitter => emitter.ClipGUID == sound);
    }

    [Fact]
    public void TutorialsTeachToClearToBuildAndToReadTheLogbook()
    {
        StartExpedition();
        Game.SkipScene();
        // OnIdle is replaced by an empty callback, so the player does nothing of its own when it
        // is idle.
        var player = new TutorialPlayer(App) { OnIdle = () => { } };
        // The order matters: clearing the grass and building the tent complete quest 10, and only
        // then can the tutorial about the logbook follow.
        foreach (var id in new[]
        {
            TutorialId.ExpeditionClearObstacle1, TutorialId.ExpeditionClearObstacle2, TutorialId.ExpeditionCompleteBuild, TutorialId.ExpeditionQuest
        })
            player.PlayTutorial(id, () =>
            {
                // The first three tutorials have completed the quest by now. Its rewards screen
                // must be closed first, because the logbook is reached from the main screen.
                if (id == TutorialId.ExpeditionQuest)
                    CollectRewards(100);
                AutoScreenSystem.TryShowScreens().Forget();
            });
        Assert.Equal((NodeState.Completed, true), (State(10), ExpeditionSceneGoalHint.Get()!.HintShown));
    }

    /// <summary>Items that arrive later would fly across the screen that shows the rewards of the quest.</summary>
    [Fact]
    public void FoundItemsArriveBeforeTheQuestRewardsAreShown()
    {
        StartExpedition();
        Game.SkipScene();
        // With the tent completed first, clearing the grass is the last task. The quest then
        // completes while the items found in the grass are still flying.
        App.Await(new CompleteNodes { nodes = [12] }.WaitForServerApprove());
        foreach (var grass in ((ENodeClearObstacle)Upriver[(FileId)11]!).obstacles[..3])
            App.Await(((ExpeditionObstacleBehaviour)Find(grass)).Clear());
        // Proves that items really are in flight. Without this, the last assertion could pass with
        // no items at all.
        Assert.True(DropSystem.Active);
        App.Until(() => Top is AwardsScreen);
        Assert.False(DropSystem.Active);
    }

    /// <summary>A scenario starts shortly after the quest is completed. Until then, the home button is visible, but clicks on it are ignored.</summary>
    [Fact]
    public void PlayerCantGoHomeBeforeTheScenarioOfACompletedQuest()
    {
        StartExpedition();
        Game.SkipScene();
        App.Await(new CompleteNodes { nodes = [11, 12] }.WaitForServerApprove());
        CollectRewards(100);
        // The tasks of quest 30 may be completed only once it is running, which happens after
        // quest 10 has been rewarded.
        App.Until(() => State(30) == NodeState.InProgress);
        // The position is taken while the HUD is still in its normal state, and is used for each
        // click below.
        var home = App.Center(Hud.HomeButton.Rect);
        // Not awaited. The poll below watches the quest itself, so the clicks can begin as soon as
        // it is completed.
        new CompleteNodes { nodes = [31, 32] }.Run();
        App.Until(() => State(30) == NodeState.Completed);
        // Clicks home again and again until the scenario starts. If a click took the player home,
        // the scenario and the reward of 250 would not follow as expected below.
        while (Scenario.Active.Count == 0)
            App.Stall(() => App.Click(home));
        Game.SkipScene();
        CollectRewards(250);
    }

    /// <summary>The tutorial about grass waits until no clouds cover the grass. The one about the tent ends if the player lacks items to build it.</summary>
    [Fact]
    public void TutorialsWaitForTheirObstacles()
    {
        StartExpedition();
        Game.SkipScene();
        // Together with the next request, this leaves two tutorials to play: the second one about
        // grass, and the one about the tent, which is forgotten again after it was finished.
        new FinishTutorials { except = TutorialId.ExpeditionClearObstacle2 }.Run();
        App.Await(new ForgetTutorial { id = TutorialId.ExpeditionCompleteBuild }.WaitForServerApprove());
        AutoScreenSystem.TryShowScreens().Forget();
        App.Advance(2);
        // The two seconds give a tutorial time to start, so this shows that it waits and is not
        // merely late.
        Assert.False(TutorialSystem.active);
        // Index 2 is the last of the three patches. Clearing it reveals the one before it, which
        // the tutorial has been waiting for.
        App.Await(((ExpeditionObstacleBehaviour)Find(((ENodeClearObstacle)Upriver[(FileId)11]!).obstacles[2])).Clear());
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.ExpeditionClearObstacle2));
        // A tutorial can be active before it has a step, and there would be nothing to skip then.
        App.Until(() => TutorialSystem.currentStep != null);
        TutorialSystem.SkipCurrentStep();
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.ExpeditionCompleteBuild));
        new TutorialPlayer(App) { OnIdle = () => { } }.PlayUntil(() => !TutorialSystem.active);
        // The popup and the untouched state of node 12 show together that the tutorial ended for
        // lack of items, not because the tent was built.
        Assert.IsType<NeedResourcesPopup>(Top);
        Assert.Equal(NodeState.NotStarted, State(12));
    }

    /// <summary>The tutorial is interrupted twice: first by other code, and then by a restart of the game.</summary>
    [Fact]
    public void InterruptedTutorialStartsAgain()
    {
        // Waits for a step as well, so that each interruption hits a tutorial that is really under
        // way.
        void WaitForTutorial() => App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.ExpeditionClearObstacle1) && TutorialSystem.currentStep != null);

        StartExpedition();
        Game.SkipScene();
        Forget(TutorialId.ExpeditionClearObstacle1);
        WaitForTutorial();
        TutorialSystem.Cancel();
        App.Until(() => !TutorialSystem.active);
        // After the cancellation, the automatic screens must be asked for again before the
        // tutorial can return.
        AutoScreenSystem.TryShowScreens().Forget();
        WaitForTutorial();
        // This second start is the restart. Nothing asks for the automatic screens afterwards, so
        // the tutorial must return by itself.
        StartExpedition();
        WaitForTutorial();
    }

    /// <summary>The tutorials ask the player to clear grass and to build a tent. If the player has already done that, they count as completed.</summary>
    [Fact]
    public void TutorialsForCompletedTasksCountAsCompleted()
    {
        StartExpedition();
        Game.SkipScene();
        // Begins with the last of the three obstacles, because each cleared obstacle reveals the one before it in the list.
        foreach (var grass in ((ENodeClearObstacle)Upriver[(FileId)11]!).obstacles[..3].Reverse())
        {
            // Clearing index 2 reveals index 1, and that reveals index 0. Each step waits for
            // this, because the patch may still be hidden when the previous Clear returns.
            App.Until(() => Find(grass).IsDiscovered);
            App.Await(((ExpeditionObstacleBehaviour)Find(grass)).Clear());
        }
        Forget(TutorialId.ExpeditionClearObstacle1, TutorialId.ExpeditionClearObstacle2, TutorialId.ExpeditionCompleteBuild);
        // The tent is not built yet, so its tutorial is the first that has something to teach. By
        // the time it is active, the two about grass must have been passed over.
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.ExpeditionCompleteBuild));
        Assert.All([TutorialId.ExpeditionClearObstacle1, TutorialId.ExpeditionClearObstacle2], id =>
            Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(id)));

        // Playing this tutorial builds the tent, which also completes quest 10 and brings up its
        // reward of 100.
        new TutorialPlayer(App) { OnIdle = () => { } }.PlayUntil(() => !TutorialSystem.active);
        CollectRewards(100);
        // The same tutorial is forgotten once more, now with the tent built. It must become
        // completed without being played.
        Forget(TutorialId.ExpeditionCompleteBuild);
        App.Until(() => Tutorial.InstanceReadonly.GetState(TutorialId.ExpeditionCompleteBuild) == TutorialState.Completed);
    }

    /// <summary>During the tutorial, the screen with the rewards would be locked, or would close before the player has seen it.</summary>
    [Fact]
    public void QuestCompletedDuringATutorialIsRewardedAfterIt()
    {
        StartExpedition();
        Game.SkipScene();
        Forget(TutorialId.ExpeditionClearObstacle1);
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.ExpeditionClearObstacle1) && TutorialSystem.currentStep != null);
        int money = Inventory.InstanceReadonly.money;
        App.Await(new CompleteNodes { nodes = [11, 12] }.WaitForServerApprove());
        // The quest is complete, but the rewards have two seconds in which they could wrongly
        // appear over the tutorial. The main screen must stay on top.
        App.Advance(2);
        Assert.IsType<MainScreen>(Top);
        TutorialSystem.SkipCurrentStep();
        CollectRewards(100);
        Assert.Equal(money + 100, Inventory.InstanceReadonly.money);
        // Polled and not asserted, because FakeInventory may reach the new amount later than
        // Inventory.
        App.Until(() => FakeInventory.Money == money + 100);
    }

    /// <summary>
    /// Makes tutorials playable again. Each request is approved before the automatic screens are
    /// asked for, so these see all the changes. The screens themselves are not awaited: callers
    /// must poll for the tutorial they expect.
    /// </summary>
    void Forget(params TutorialId[] ids)
    {
        foreach (var id in ids)
            App.Await(new ForgetTutorial { id = id }.WaitForServerApprove());
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Each quest shows its own rewards. The logbook then opens with a new quest.</summary>
    [Fact]
    public void QuestsCompletedAtTheSameTimeAreAllRewarded()
    {
        StartExpedition();
        Game.SkipScene();
        App.Await(new CompleteNodes { nodes = [11, 12] }.WaitForServerApprove());
        CollectRewards(100);
        // All four quests must be running before their tasks are completed, and they start only
        // after the first reward.
        App.Until(() => new[] { 20, 30, 40, 210 }.All(quest => State(quest) == NodeState.InProgress));
        // One request finishes the tasks of two quests, so two reward screens have to follow each
        // other: 200, then 150.
        App.Await(new CompleteNodes { nodes = [21, 22, 41, 43] }.WaitForServerApprove());
        CollectRewards(200);
        CollectRewards(150);

        // Quest 30 is followed by a scenario, which must be skipped before its reward of 250 can
        // be collected.
        App.Await(new CompleteNodes { nodes = [31, 32] }.WaitForServerApprove());
        Game.SkipScene();
        CollectRewards(250);
        App.Until(() => State(50) == NodeState.InProgress);
        App.Advance(1);
        App.Click(Hud.QuestButton.Rect);
        App.Advance(1.5f);
        // Node 51 belongs to the new quest 50. Finding it among the tasks shows which quest the
        // logbook has opened with.
        Assert.Contains(
            Upriver[(FileId)51]!,
            Assert.IsType<ExpeditionQuestScreen>(Top).ActiveQuestView!.Object.AllBelow<SubtaskNodeProgressView>().ToArray()
                .Select(task => task.NodeWithHint as ExpeditionNode));
    }

    /// <summary>
    /// Opening the logbook must mark its news as seen in a way that survives a restart.
    /// </summary>
    [Fact]
    public void ProgressSeenInTheLogbookIsNoLongerNewsAfterARestart()
    {
        StartExpedition();
        Game.SkipScene();
        App.Await(((ExpeditionObstacleBehaviour)Find(((ENodeClearObstacle)Upriver[(FileId)11]!).obstacles[2])).Clear());
        App.Await(new CompleteNodes { nodes = [11] }.WaitForServerApprove());
        // There must be news before the logbook opens, or the final check would pass without
        // proving anything.
        App.Until(() => ExpeditionSystem.GetAllNotifiedQuests(Upriver).Any());
        App.Click(Hud.QuestButton.Rect);
        App.Until(() => Top is ExpeditionQuestScreen);

        Game.RestartLater(Duration.Zero);
        new ExpeditionTrip(Game).GoToExpedition();
        // Checks the count and the list of quests separately, since both must be empty after the
        // restart.
        Assert.Equal((0, false), (ExpeditionSystem.QuestUpdateCount, ExpeditionSystem.GetAllNotifiedQuests(Upriver).Any()));
    }

    [Fact]
    public void LogbookOpensWhileANewQuestIsStarting()
    {
        StartExpedition();
        Game.SkipScene();
        // Completes the quest itself together with its tasks, which lets quest 20 start.
        App.Await(new CompleteNodes { nodes = [10, 11, 12] }.WaitForServerApprove());
        // Waits only until the quest has a behaviour, not until it is in progress, so that the
        // click falls into its start.
        App.Until(() => ExpeditionSystem.GetNodeBehaviour(Upriver[(FileId)20]) != null);
        App.Click(Hud.QuestButton.Rect);
        App.Until(() => Top is ExpeditionQuestScreen);
    }

    /// <summary>
    /// Goes home and back five times and compares the number of components at home. Trip 0 is
    /// ignored, as it may load things that stay. Trip 1 sets the baseline, and trips 2 to 4 must
    /// stay within 50 of it: with 9000, from 8950 to 9050. A leak that adds up to more than 50 over
    /// these trips fails.
    /// </summary>
    [Fact]
    public void TripsToTheExpeditionLeaveNoObjectsBehind()
    {
        StartExpedition();
        Game.SkipScene();
        int before = 0;
        for (int trip = 0; trip < 5; trip++)
        {
            App.Click(Hud.HomeButton.Rect);
            App.Until(() =>
                WorldController.Instance is { IsAtHome: true } && ScreenController.Instance.IsScreen<MainScreen>() && !ScreenController.Instance.InTransition);
            // Gives the objects of the expedition time to disappear before they are counted.
            App.Advance(1);
            int objects = CountObjects();
            if (trip == 1)
                before = objects;
            else if (trip > 1)
                Assert.InRange(objects, before - 50, before + 50);
            App.Await(ExpeditionSystem.GetActiveExpedition(Upriver)!.LoadCurrentLocation());
            App.Advance(1);
        }
    }

    /// <summary>The restart interrupts the scenario, so the HUD appears again. At that moment there is no profile whose values it could show.</summary>
    [Fact]
    public void GameCanRestartDuringAScenario()
    {
        StartExpedition();
        // The scenario is not skipped here, because the restart has to interrupt it.
        App.Until(() => Scenario.Active.Count > 0);
        App.Advance(1);
        App.Await(Initialization.RestartGame());
        App.Until(() => WorldController.Instance is { IsAtHome: true } && Top is MainScreen);
    }

    /// <summary>The player collects a finished lunch. Its energy flies to the counter at the top of the production screen.</summary>
    [Fact]
    public void LunchGivesEnergy()
    {
        var (workshop, node) = OpenLunchTable();
        Order(workshop);
        // The finish time is set once the order has been accepted. Before that, there is no time
        // to go to.
        App.Until(() => node.Progress is { finishTime.IsNull: false });
        Game.GoTo(node.Progress!.finishTime + Duration.Seconds(1));
        App.Until(() => workshop.Slots.First().CollectButton.Object.IsLive);
        int energy = Inventory.InstanceReadonly.expeditionEnergy;
        App.Click(workshop.Slots.First().CollectButton.Rect);
        // A lunch is worth 8 energy, counted from the value read just before the click.
        App.Until(() => Inventory.InstanceReadonly.expeditionEnergy == energy + 8);
        Assert.True(workshop.Object.GetBelow<ExpeditionEnergyCount>()!.Object.IsLive);
        // Lets the flying energy land before the test ends.
        App.Until(() => !DropSystem.Active);
    }

    /// <summary>One lunch is ready, and the player speeds up the next one. The confirmation must show the price that the player then pays.</summary>
    [Fact]
    public void LunchCanBeSpedUpWhileAnotherIsReady()
    {
        var (workshop, node) = OpenLunchTable();
        // Turns on the question before diamonds are spent, which this test is about.
        App.Await(new Status.UpdateCashConfirmSettings { cashSpendConfirm = true }.WaitForServerApprove());
        for (int lunch = 1; lunch <= 2; lunch++)
        {
            Order(workshop);
            // Each order must be taken in before the next click: one step consumed after the first
            // lunch, two after the second.
            App.Until(() => node.Progress?.ConsumedSteps == lunch);
        }
        Game.GoTo(node.Progress!.finishTime + Duration.Seconds(1));
        App.Until(() => workshop.Slots.First().CollectButton.Object.IsLive);
        // Both values are read before the click. The time that passes while the confirmation is
        // open must not change the price.
        int cash = Inventory.InstanceReadonly.cash, price = SharedUtils.GetSpeedupCashCost(node.NextFinish, SpeedupType.Expedition);
        // The finished lunch occupies slot 0, so the one still in production is in slot 1.
        App.Click(workshop.Slots.ElementAt(1).SpeedupButton.Rect);
        App.Until(() => Top is ApprovePurchaseScreen { Locked: false });
        App.Advance(1);
        Assert.Equal($"{price}", ((ApprovePurchaseScreen)Top).SpendButton.Price);
        App.Click(((ApprovePurchaseScreen)Top).SpendButton.Rect);
        // Progress 2 without a finish time means that both lunches are ready and neither has been
        // collected.
        App.Until(() => node.Progress is { progress: 2, finishTime.IsNull: true });
        Assert.Equal(cash - price, Inventory.InstanceReadonly.cash);
    }

    /// <summary>After the first click, the speedup button of the next lunch is under the pointer.</summary>
    /// <param name="isReady">Whether the first lunch is ready, so that the first click collects it and costs nothing.</param>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void DoubleClickPaysForOneLunchAtMost(bool isReady)
    {
        var (workshop, node) = OpenLunchTable();
        for (int lunch = 1; lunch <= 3; lunch++)
        {
            Order(workshop);
            App.Until(() => node.Progress?.ConsumedSteps == lunch);
        }
        // Taken while the first slot still shows its speedup button. Both clicks go to this point,
        // whatever is there by then.
        var position = App.Center(workshop.Slots.First().SpeedupButton.Rect);
        if (isReady)
            Game.GoTo(node.Progress!.finishTime + Duration.Seconds(1));
        App.Until(() => workshop.Slots.First().CollectButton.Object.IsLive == isReady);
        // The cash expected after both clicks. With 100 diamonds and a price of 5, it is 95 if the
        // first click speeds up a lunch, and 100 if it only collects one.
        int cash = Inventory.InstanceReadonly.cash - (isReady ? 0 : SharedUtils.GetSpeedupCashCost(node.NextFinish, SpeedupType.Expedition));
        App.Click(position);
        App.Advance(.4f);
        App.Click(position);
        App.Advance(1);
        // A live speedup button in the first slot shows that the next lunch has moved up and is
        // still in production, so the second click did not pay for it.
        Assert.Equal((cash, true), (Inventory.InstanceReadonly.cash, workshop.Slots.First().SpeedupButton.Object.IsLive));
    }

    /// <summary>The screen shows its counters exactly in front of the darkened counters of the HUD, even after the size of the window has changed.</summary>
    [Fact]
    public void CountersOfTheEnergyScreenMatchTheHud()
    {
        new ExpeditionTrip(Game).GoToExpedition();
        // The first pass changes the size while the screen is open, the second before it opens.
        foreach (bool isOpen in new[] { true, false })
        {
            if (!isOpen)
                App.Resize(1920, 1080);
            App.Await(ScreenController.Screen<ExpeditionEnergyScreen>().Show());
            if (isOpen)
                App.Resize(1000, 750);
            App.Frames(2);
            // The positions are stored before the screen closes, because its counters can't be
            // measured afterwards.
            Vector2[] positions = [.. Top.Object.AllBelow<InventoryCountWidget>().ToArray().Select(counter => App.Center(counter.Rect))];
            App.Await(ScreenController.Instance.CloseAllScreens());
            App.Frames(2);
            // Pairs by index, so the screen must list energy, money and diamonds in this order.
            // Centers may be up to 2 units apart.
            Assert.All(positions.Zip((UIRect[])[Hud.Energy.Rect, MainScreen.Instance!.Part<MoneyCount>().Rect, MainScreen.Instance.Part<CashCount>().Rect]),
                pair => Assert.InRange(Vector2.Distance(pair.First, App.Center(pair.Second)), 0, 2));
        }
    }

    /// <summary>The bag shows eight pockets at a time, and this player has nine.</summary>
    [Fact]
    public void BagScrollsToTheNinthPocket()
    {
        new ExpeditionTrip(Game).GoToExpedition();
        // This progress must yield exactly nine pockets, as asserted below. If the nodes of the
        // expedition change, this list has to change with them.
        App.Await(new CompleteNodes { nodes = [11, 21, 61, 72, 101, 131, 161], begun = 172 }.WaitForServerApprove());
        App.Await(new ChangeInventory { stacks = [ItemStack.ExpeditionCommonItem(GameData.All<ExpeditionCommonItemData>().Single(), 1)] }
            .WaitForServerApprove());
        ScreenController.Screen<ExpeditionInventoryScreen>().Show().Forget();
        App.Until(() => Top is ExpeditionInventoryScreen { Locked: false });
        App.Advance(1);
        var pockets = Top.Object.AllBelow<ExpeditionPocketView>().ToArray();
        Assert.Equal(9, pockets.Length);
        App.Scroll(App.Center(Top.Rect), -20);
        App.Advance(1);
        // The click below would miss the pocket if its center were still outside the visible part
        // of the list.
        Assert.True(Top.Object.GetBelow<ScrollView>()!.Rect.ContainsScreen(App.Center(pockets[^1].Rect)));
        App.Click(pockets[^1].Rect);
        App.Advance(.5f);
        Assert.NotNull(Top.Object.GetBelow<ExpeditionItemTooltip>());
    }

    /// <summary>
    /// Waits for a rewards screen, checks that one of its labels contains the amount, and collects.
    /// It returns with the main screen on top, so for several quests it is called once for each, in
    /// the order of their screens.
    /// </summary>
    void CollectRewards(int money)
    {
        App.Until(() => Top is AwardsScreen { Locked: false }, 10);
        App.Advance(.5f);
        Assert.Contains(Top.Object.AllBelow<Label>().ToArray(), label => label.Text.Contains($"{money}"));
        App.Click(((AwardsScreen)Top).CollectButton.Rect);
        App.Until(() => Top is MainScreen);
    }

    (ExpeditionFactoryScreen Workshop, ENodeNeedResourcesBehaviour Node) OpenLunchTable()
    {
        // Starts with nine of each ingredient, so that up to three lunches can be ordered.
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 16;
            wallet.SetItems(9, "bread", "cheese", "tomato");
        });
        new ExpeditionTrip(Game).GoToExpedition(energy: 20, all: true);
        // Builds the camp, and the table for lunches in it.
        App.Await(new CompleteNodes { nodes = [10, 11, 12, 41] }.WaitForServerApprove());
        // Node 42 becomes active only some time after node 41 is completed. Single below would
        // throw if it were called earlier.
        App.Until(() => ExpeditionSystem.Here!.GetActiveNodes<ENodeNeedResourcesBehaviour>().Any(node => node.Node == Upriver[(FileId)42]));
        var node = ExpeditionSystem.Here!.GetActiveNodes<ENodeNeedResourcesBehaviour>().Single(node => node.Node == Upriver[(FileId)42]);
        ScreenController.Screen<ExpeditionFactoryScreen>().Show(new ExpeditionFactoryScreen.Data(Find(node.Node.sceneRef), node)).Forget();
        App.Until(() => Top is ExpeditionFactoryScreen { Locked: false });
        App.Advance(.5f);
        return ((ExpeditionFactoryScreen)Top, node);
    }

    /// <summary>
    /// Clicks the first item tile of the recipe, which orders one lunch. It does not wait: callers
    /// must poll the node before they order again.
    /// </summary>
    void Order(ExpeditionFactoryScreen workshop) => App.Click(workshop.Recipe.Object.GetBelow<Kit.ItemTile>()!.Rect);

    /// <summary>
    /// Counts components, not objects, in all loaded scenes. An object with three components
    /// therefore counts as three.
    /// </summary>
    static int CountObjects()
    {
        int count = 0;
        foreach (var scene in Engine.App.Scenes.Loaded)
            foreach (var _ in scene.All<Component>())
                count++;
        return count;
    }

    /// <summary>Completes nodes of the expedition.</summary>
    sealed class CompleteNodes : Module<Expeditions>.Request
    {
        public int[] nodes = [];

        /// <summary>The id of a node whose progress becomes 1. Use 0 for no node.</summary>
        public int begun;

        /// <summary>
        /// Writes the progress directly, so no items are consumed and no time passes. The player
        /// must already have progress in this expedition: otherwise run is null, and the first node
        /// in the list throws.
        /// </summary>
        protected override void Process(Expeditions expeditions)
        {
            expeditions.TryGetExpeditionProgress(Upriver, out var run);
            foreach (int node in nodes)
                run!.completed[(FileId)node] = true;
            if (begun > 0)
                expeditions.GetOrCreateRecord(Upriver[(FileId)begun]!).progress = 1;
        }
    }
}
