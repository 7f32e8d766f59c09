using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Plays the river race with real clicks and keys, from the event's main screen to the awards.</summary>
public sealed class PlaneRaceTests : IDisposable
{
    readonly StartedGame _game = new();

    public PlaneRaceTests()
    {
        (Data.enabled.settingsEnabled, Data.level) = (true, 1);
        GoTo(Data.NearestSchedule.startTime + Duration.Hours(1));
        App.Until(() => Race.Progress != null);
    }

    TestApp App => _game.App;
    static PlaneEventData Data => GameData.All<PlaneEventData>().Single();
    static PlaneEventPromoBehaviour Race => PromoSystem.AllEvents.OfType<PlaneEventPromoBehaviour>().Single();
    static UIScreen Top => ScreenController.Instance.Peek()!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void RaceIsWonCrashedContinuedAndLeft()
    {
        // The first key press starts the race. The next one must move the plane immediately.
        var race = Begin();
        App.Press(Key.Up);
        Assert.True(race.IsFlying);
        float height = race.Game.Plane.CoursePosition.Y;
        App.Press(Key.Up);
        Assert.True(race.Game.Plane.CoursePosition.Y > height);
        new RacePilot(App, race).Fly();
        var screen = (MinigamesMainScreen)Finish();
        int score = Race.Progress!.Score;
        Assert.True(
            score > 0 && Race.Progress.CurrentLevelIndex == 1 && Race.Life.amount == 5,
            $"{score} {Race.Progress.CurrentLevelIndex} {Race.Life.amount}");

        // Continuing is free after the first crash, and costs diamonds after the second. Each time, the barriers in front of the plane disappear.
        App.Await(new ChangeInventory { stacks = [ItemStack.Cash(-Inventory.InstanceReadonly.cash)] }.WaitForServerApprove());
        App.Until(() => !Top.Locked && !TutorialSystem.active);
        App.Await(ScreenController.Instance.CloseAllScreens());
        race = Begin();
        App.Click(App.Center(race.Rect));
        for (int crashes = 1; crashes <= 2; crashes++)
        {
            App.Until(() => Top is FailLevelPopup { Locked: false }, 60);
            App.Advance(.5f);
            if (crashes == 2)
                App.Await(new GiveCash().WaitForServerApprove());
            App.Click(((FailLevelPopup)Top).BuyButton.Rect);
            App.Until(() => race.IsFlying || Top is NotEnoughResourcesPopup);
            Assert.True(race.IsFlying, $"Diamonds are missing after crash {crashes}.");
        }
        Assert.Equal((50 - 3, 2), (Inventory.InstanceReadonly.cash, race.Game.RaceData.boughtLives));

        // Escape opens the question whether to leave. Pressed again, it closes the question, and the race waits for the player.
        App.Press(Key.Escape);
        App.Until(() => Top is LeaveLevelPopup { Locked: false });
        App.Press(Key.Escape);
        App.Until(() => race.IsWaiting);
        App.Click(race.CloseButton.Rect);
        App.Until(() => Top is LeaveLevelPopup { Locked: false });
        App.Advance(.5f);
        // The first click shows what the player would lose. A second click right after it is ignored.
        App.Click(((LeaveLevelPopup)Top).LeaveButton.Rect);
        if (race.Game.RaceData.score > 0)
        {
            App.Click(((LeaveLevelPopup)Top).LeaveButton.Rect);
            App.Advance(.5f);
            Assert.True(Top is LeaveLevelPopup);
            App.Click(((LeaveLevelPopup)Top).LeaveButton.Rect);
        }
        App.Until(() => Top is MinigamesMainScreen);
        Assert.Equal((score, 4, 0), (Race.Progress.Score, Race.Life.amount, Race.Progress.StreakCount));
    }

    [Fact]
    public void ClickOnTheIslandOpensTheEvent()
    {
        GameScenePlayerCity.Get()!.GetSlot<EventIslandEntityBehaviour>()!.Tap();
        App.Advance(2);
        Assert.IsType<MinigamesMainScreen>(Top);
    }

    [Fact]
    public void FarmIsSilentDuringARaceAndHeardAfterIt()
    {
        var farm = SoundConfig.C.mixer.GetMixer(SoundConfig.Mixer.MixerType.Default);
        var race = Begin();
        App.Advance(3);
        Assert.InRange(farm.Decibels, float.MinValue, -80);
        race.CompleteLevel(10);
        Finish();
        App.Advance(3);
        Assert.Equal(0, farm.Decibels);
    }

    [Fact]
    public void RaceWaitsForThePlayerAfterAVideo()
    {
        var race = Fly(seed: 7, level: 11);
        App.Click(App.Center(race.Rect));
        App.Until(() => Top is FailLevelPopup { Locked: false }, 60);
        App.Advance(.5f);
        // Continuing is free after the first crash, so the popup offers no video.
        Assert.False(((FailLevelPopup)Top).ShowAdvButton.Object.Active);
        App.Click(((FailLevelPopup)Top).BuyButton.Rect);
        App.Until(() => race.IsFlying);
        // All barriers in sight disappear. The last row is left out, because it may have appeared only now.
        float end = race.Game.Plane.CoursePosition.X + race.Game.Course.ViewDistance - AirPlaneMiniGame.Space;
        Assert.DoesNotContain(race.Game.Lines.SelectMany(line => line.CellViews), view =>
            view is { Data.CellType: RunnerCellConfig.LevelCellType.Barrier, IsLeaving: false } && view.CoursePosition.X < end);
        App.Until(() => Top is FailLevelPopup { Locked: false }, 60);
        App.Advance(.5f);
        _game.WatchVideo(((FailLevelPopup)Top).ShowAdvButton.Rect);
        App.Until(() => race.IsWaiting);
        App.Click(App.Center(race.Rect));
        Assert.True(race.IsFlying);
        Assert.Equal(1, Race.Progress!.GetAdsRedeemIndex());
    }

    [Fact]
    public void SceneryAppearsOutsideAWideWindow()
    {
        App.Resize(2560, 720);
        var course = Begin().Game.Course;
        var unit = course.At(Vector2.UnitX) - course.At(Vector2.Zero);
        var things = course.Object.Children.ToArray().Where(thing => thing.Get<Camera>() == null).ToArray();
        float[] before = Positions();
        for (int i = 0; i < 200; i++)
        {
            course.ScrollPosition += 40;
            float[] now = Positions();
            float end = course.ScrollPosition + course.ViewDistance;
            Assert.All(now.Zip(before), thing => Assert.True(thing.First == thing.Second || thing.First > end, $"{thing.First} {end}"));
            before = now;
        }

        // Returns the positions of all objects along the course.
        float[] Positions() => [.. things.Select(thing => Vector3.Dot(thing.Position, unit) / unit.LengthSquared())];
    }

    /// <summary>The race stands still while the window doesn't respond. After the window was minimised, the race waits for the player.</summary>
    [Fact]
    public void RaceWaitsWhileThePlayerCantSteer()
    {
        var race = Begin();
        App.Press(Key.Down);
        App.Advance(1);
        float before = race.Game.Plane.CoursePosition.X;
        App.Stall(() => App.Advance(2));
        Assert.InRange(race.Game.Plane.CoursePosition.X - before, 0, AirPlaneMiniGame.Space);
        App.Minimise();
        App.Restore();
        Assert.True(race.IsWaiting);
        before = race.Game.Plane.CoursePosition.X;
        App.Advance(3);
        Assert.Equal(before, race.Game.Plane.CoursePosition.X);
        App.Press(Key.Down);
        Assert.True(race.IsFlying);
    }

    /// <summary>The player can finish the race after the event has ended, and then gets the award for the leaderboard position.</summary>
    [Fact]
    public void RaceCanBeFinishedAfterTheEndOfTheEvent()
    {
        var race = Begin();
        // More points than in the other tests, because their players stay on the leaderboard.
        race.CompleteLevel(140);
        Finish();
        do
            TakeAwards();
        while (Top is not MinigamesMainScreen { Locked: false, Score.Locked: false });
        App.Await(ScreenController.Instance.CloseAllScreens());
        Assert.True(Race.HasLeaderboard);
        race = Begin();
        App.Press(Key.Up);
        int cash = Inventory.InstanceReadonly.cash;
        _game.GoTo(Race.Progress!.EndTime + Duration.Minutes(1));
        race.CompleteLevel(10);
        App.Until(() => Top is PlaneMiniGameWinScreen { Locked: false });
        App.Advance(1);
        App.Click(((PlaneMiniGameWinScreen)Top).ContinueButton.Rect);
        App.Until(() =>
        {
            TakeAwards();
            return Inventory.InstanceReadonly.cash > cash;
        }, 60);
        // Waits until all diamonds have been added.
        App.Advance(4);
        Assert.InRange(Inventory.InstanceReadonly.cash, cash + 3, cash + 10);
    }

    /// <summary>The time of the event runs out during the player's first race. The event stays active until the player has seen the awards.</summary>
    [Fact]
    public void FirstRaceCountsEvenAfterTheEndOfTheEvent()
    {
        var race = Begin();
        App.Press(Key.Up);
        _game.GoTo(Race.Progress!.EndTime + Duration.Minutes(1));
        race.CompleteLevel(60);
        Finish();
        App.Until(() => Top is PlaneMiniGameAwardScreen or AwardsScreen);
        Assert.Equal(60, Race.Progress!.Score);
        do
            TakeAwards();
        while (Top is not MinigamesMainScreen { Locked: false, Score.Locked: false });
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Until(() => Promotions.InstanceReadonly.GetState(Data, checkRestartable: true) != PromoState.Active);
    }

    /// <summary>If the game restarts during a race, the race is lost. If it restarts after the finish, the score still counts.</summary>
    [Fact]
    public void RestartLosesARunningRaceButNotAWonOne()
    {
        foreach (bool isHome in (bool[])[false, true])
        {
            var race = Begin();
            App.Click(App.Center(race.Rect));
            if (isHome)
                App.Until(() => Top is PlaneMiniGameWinScreen, 60);
            else
                App.Advance(1);
            int score = isHome ? race.Game.RaceData.score : 0;
            Restart();
            Assert.Null(Engine.App.Scenes.Find("Race"));
            Assert.Equal((4, score), (Race.Life.amount, Race.Progress!.Score));
        }
    }

    /// <summary>The stored seed is 0, from which no course can be created. The next start of the game replaces this seed.</summary>
    [Fact]
    public void RaceWithoutACourseCostsNothingAndWorksAfterARestart()
    {
        App.Await(new ResetSeed().WaitForServerApprove());
        App.Await(Race.ShowMainScreen(Race.CreateScreenData(false)));
        App.Until(() => Top is MinigamesMainScreen { Locked: false });
        App.Advance(.5f);
        App.ExpectErrors(() =>
        {
            App.Click(((MinigamesMainScreen)Top).PlayButton.Button.Rect);
            App.Until(() => Top is MessageBoxPopup { Locked: false });
        });
        Assert.Equal(5, Race.Life.amount);
        Restart();
        Begin();
    }

    /// <summary>The game restarts before the server has received the score. The score must then be added exactly once.</summary>
    [Fact]
    public void WonRaceThatTheServerDoesntReceiveCountsLater()
    {
        // The second score counts double, because the race before it was won.
        foreach (var (score, total) in ((int, int)[])[(20, 20), (10, 40)])
        {
            int before = Race.Progress!.Score, level = Race.Progress.CurrentLevelIndex;
            var race = Begin();
            App.Click(App.Center(race.Rect));
            Connection.Current!.Filter = request => request is not Promotions.CompleteMinigame;
            race.CompleteLevel(score);
            App.Until(() => Top is PlaneMiniGameWinScreen { Locked: false });
            Assert.Equal((before, 4), (Race.Progress!.Score, Race.Life.amount));
            Restart();
            App.Until(() => Race.Progress!.Score == total && Top is MinigamesMainScreen);
            Assert.Equal((5, level + 1), (Race.Life.amount, Race.Progress!.CurrentLevelIndex));
            Restart();
            Assert.Equal(total, Race.Progress!.Score);
        }
        // Simulates a game that was closed after the server had added the score, but before the device knew that. The score must not be added again.
        LocalStorage.LocalStorageData<PlaneMiniGameScreen, WonRace>.Player().run = Race.Progress!.guid;
        Begin();
        Restart();
        Assert.Equal(40, Race.Progress!.Score);
    }

    /// <summary>Measures every frame of a whole race. Nothing that appears on the course may allocate memory.</summary>
    [Fact]
    public void RaceTakesLittleTimeAndMemory()
    {
        var race = Fly(seed: 7, level: 11);
        // Hides the farm during the race, because its animals would allocate memory, too.
        WorldController.Instance!.Home!.Object.Active = false;
        // The town's cars drive on in hidden streets, and each new trip allocates memory.
        foreach (var vehicle in GameSceneTraffic.Get()!.Object.Parent!.AllBelow<RandomTrafficBehaviour>(inactive: true).ToArray())
            vehicle.DestroyObject();
        var costs = new List<FrameCost>(4000);
        new RacePilot(App, race).Fly(eachFrame: () => costs.Add(App.LastFrame));
        App.Until(() => Top is PlaneMiniGameWinScreen);
        Assert.Equal(1, race.Game.RaceProgress);
        Assert.InRange(costs.Count, 1200, 4000);
        // Leaves out the first second and the last frame, in which the race begins and ends.
        // Also leaves out the worst 0.5 % of the frames, because the game does some regular work every few seconds.
        var memory = costs.Skip(60).SkipLast(1).Select(cost => cost.AllocatedBytes).OrderDescending().Skip(costs.Count / 200);
        Assert.InRange(memory.Sum(), 0, 5000);
        // Other programs may be using the processor, so only the fastest quarter of the frames counts.
        Assert.InRange(costs.Select(cost => cost.MainThreadMilliseconds).Order().ElementAt(costs.Count / 4), 0, 1);
    }

    [Theory]
    [InlineData(TutorialId.PlaneMiniGameControlTutorial, 0)]
    [InlineData(TutorialId.PlaneMiniGameBarrierTutorial, 1)]
    [InlineData(TutorialId.PlaneMiniGameMultiplyBooster, 2)]
    public void TutorialsExplainWhatAPlayerMeetsInARace(TutorialId id, int level)
    {
        PlaneMiniGameScreen race = null!;
        new TutorialPlayer(App).PlayTutorial(id, () =>
        {
            race = Fly(seed: 2, level);
            if (id == TutorialId.PlaneMiniGameMultiplyBooster)
                new RacePilot(App, race).Fly();
            else if (id == TutorialId.PlaneMiniGameBarrierTutorial)
                App.Press(Key.Up);
        });
        // The race continues after the tutorial.
        new RacePilot(App, race).Fly();
        App.Until(() => Top is PlaneMiniGameWinScreen or FailLevelPopup);
    }

    /// <summary>After the first won race, tutorials explain its awards and the leaderboard.</summary>
    [Theory]
    [InlineData(TutorialId.PlaneMiniGameRaceAwardTutorial)]
    [InlineData(TutorialId.PlaneMiniGameStageAwardTutorial)]
    [InlineData(TutorialId.PlaneMiniGameLeaderboardTutorial)]
    [InlineData(TutorialId.PlaneMiniGameDoubleScoreTutorial)]
    public void TutorialsExplainTheAwardsOfARace(TutorialId id) => new TutorialPlayer(App).PlayTutorial(id, () =>
    {
        Begin().CompleteLevel(60);
        App.Until(() => Top is PlaneMiniGameWinScreen);
        while (Top is not MinigamesMainScreen { Locked: false, Score.Locked: false } && !TutorialSystem.active)
            if (Top is PlaneMiniGameWinScreen { Locked: false } home)
                App.Click(home.ContinueButton.Rect);
            else
                TakeAwards();
    });

    /// <summary>The tutorial about the leaderboard opens its tab. The next tutorial, about double points, needs the tab with the play button.</summary>
    [Fact]
    public void TutorialAboutDoublePointsFollowsASkippedLeaderboardTutorial()
    {
        new FinishTutorials { except = TutorialId.PlaneMiniGameLeaderboardTutorial }.Run();
        new ForgetTutorial { id = TutorialId.PlaneMiniGameDoubleScoreTutorial }.Run();
        Begin().CompleteLevel(60);
        Finish();
        App.Until(() =>
        {
            TakeAwards();
            return TutorialSystem.IsTutorialActive(TutorialId.PlaneMiniGameLeaderboardTutorial);
        });
        App.Until(() => TutorialBehaviour.Instance.WaitsForAnyTap);
        App.Advance(.5f);
        App.Click(TutorialBehaviour.Instance.SkipButton.Rect);
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.PlaneMiniGameDoubleScoreTutorial));
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
        Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(TutorialId.PlaneMiniGameDoubleScoreTutorial));
    }

    /// <summary>The player opens the leaderboard while the new points are being animated. That ends the animation, and the tutorial starts.</summary>
    [Fact]
    public void TutorialAboutDoublePointsLeavesTheLeaderboard()
    {
        new FinishTutorials { except = TutorialId.PlaneMiniGameDoubleScoreTutorial }.Run();
        Begin().CompleteLevel(10);
        Finish();
        App.Until(() => Top is MinigamesMainScreen { active: true });
        App.Advance(.5f);
        App.Click(((MinigamesMainScreen)Top).Tabs.GetTab(0).Rect);
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.PlaneMiniGameDoubleScoreTutorial));
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
        Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(TutorialId.PlaneMiniGameDoubleScoreTutorial));
    }

    /// <summary>The last click of the introduction starts the first race. The screen for a new level must not open during the race.</summary>
    [Fact]
    public void LevelUpScreenWaitsUntilThePlayerHasLeftTheFirstRace()
    {
        new FinishTutorials { except = TutorialId.PlaneMiniGameIntroTutorial }.Run();
        new ForgetTutorial { id = TutorialId.PlaneMiniGameControlTutorial }.Run();
        AutoScreenSystem.TryShowScreens().Forget();
        var player = new TutorialPlayer(App);
        player.PlayUntil(() => Top is MinigamesMainScreen { active: true });
        App.Await(new ChangeInventory { stacks = [ItemStack.Experience(Inventory.InstanceReadonly.MaxExperienceAtCurrentLevel)] }.WaitForServerApprove());
        player.PlayUntil(() => Tutorial.InstanceReadonly.IsFinished(TutorialId.PlaneMiniGameControlTutorial));
        Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(TutorialId.PlaneMiniGameControlTutorial));
        ((PlaneMiniGameScreen)Top).CompleteLevel(10);
        Finish();
        App.Until(() => Top is MinigamesMainScreen { Locked: false, Score.Locked: false });
        App.Press(Key.Escape);
        App.Until(() => Top is LevelUpScreen);
    }

    /// <summary>Starts a race on the course with this seed and level, without playing the races before it.</summary>
    PlaneMiniGameScreen Fly(int seed, int level)
    {
        App.Await(new Promotions.StartMinigame { data = Data }.WaitForServerApprove());
        var race = new Promotions.StartMinigameResponse { Seed = seed, CurrentLevelIndex = level, PlayerStage = level > 4 ? 6 : 0 };
        ScreenController.Screen<PlaneMiniGameScreen>().Show(new PlaneMiniGameScreen.StartRaceData(race, Race)).Forget();
        App.Until(() => Top is PlaneMiniGameScreen { IsWaiting: true });
        return (PlaneMiniGameScreen)Top;
    }

    void Restart()
    {
        App.Await(Initialization.RestartGame());
        (Data.enabled.settingsEnabled, Data.level) = (true, 1);
        PromoSystem.Init();
        App.Until(() => PromoSystem.GameEvents.Any());
        App.Advance(2);
    }

    void GoTo(Timestamp time)
    {
        _game.GoTo(time);
        PromoSystem.Init();
        App.Until(() => PromoSystem.GameEvents.Any());
    }

    /// <summary>Starts a race with the button on the event's main screen.</summary>
    PlaneMiniGameScreen Begin()
    {
        App.Await(Race.ShowMainScreen(Race.CreateScreenData(false)));
        App.Advance(.5f);
        // This message says that a restart of the game has ended the last race.
        if (Top is MessageBoxPopup)
            App.Await(ScreenController.Instance.PopScreen<MessageBoxPopup>());
        App.Until(() => Top is MinigamesMainScreen { Locked: false });
        App.Advance(.5f);
        App.Click(((MinigamesMainScreen)Top).PlayButton.Button.Rect);
        App.Until(() => Top is PlaneMiniGameScreen { IsWaiting: true });
        return (PlaneMiniGameScreen)Top;
    }

    UIScreen Finish()
    {
        App.Until(() => Top is PlaneMiniGameWinScreen { Locked: false });
        App.Advance(1);
        App.Click(((PlaneMiniGameWinScreen)Top).ContinueButton.Rect);
        App.Until(() => Top is MinigamesMainScreen);
        return Top;
    }

    /// <summary>Continues with whatever award is shown at the moment: chooses a box, opens a chest or collects the award.</summary>
    void TakeAwards()
    {
        App.Advance(1);
        switch (Top)
        {
            case PlaneMiniGameAwardScreen { CanChoose: true } boxes:
                App.Click(boxes.AwardViews[1].Rect);
                break;
            case PlaneMiniGameAwardScreen boxes:
                App.Click(boxes.Rect.ScreenAt(.5f, .1f));
                break;
            case AwardsScreen awards:
                App.Click(awards.CollectButton.Rect);
                break;
            case ChestScreen chest:
                App.Click(chest.Rect);
                break;
        }
    }

    sealed class ResetSeed : Module<Promotions>.Request
    {
        protected override void Process(Promotions promotions) => promotions.progress.Values.OfType<PlaneEventPromoProgress>().Single().Seed = 0;
    }

    sealed class GiveCash : Module<Inventory>.Request
    {
        protected override void Process(Inventory inventory) => inventory.Award(ItemStack.Cash(50), checkStorage: false, TransactionSource.MiniGameMarket);
    }
}
