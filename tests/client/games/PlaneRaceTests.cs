using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>The river race with real clicks and keys, from its announcement to its award.</summary>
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
    public void ARaceIsWonCrashedContinuedAndLeft()
    {
        // A key begins the race, and the next one moves the plane in its frame.
        var race = Begin();
        App.Press(Key.Up);
        Assert.True(race.IsFlying);
        float height = race.Game.Plane.CoursePosition.Y;
        App.Press(Key.Up);
        Assert.True(race.Game.Plane.CoursePosition.Y > height);
        new RacePilot(App, race).Fly();
        var screen = (MinigamesMainScreen)Finish();
        int score = Race.Progress!.Score;
        Assert.True(score > 0 && Race.Progress.CurrentLevelIndex == 1 && Race.Life.amount == 5, $"{score} {Race.Progress.CurrentLevelIndex} {Race.Life.amount}");

        // The first crash is free, the next one costs diamonds. What lies in the way vanishes.
        App.Await(new GiveCash().WaitForServerApprove());
        int cash = Inventory.InstanceReadonly.cash;
        App.Until(() => !Top.Locked && !TutorialSystem.active);
        App.Await(ScreenController.Instance.CloseAllScreens());
        race = Begin();
        App.Click(App.Center(race.Rect));
        for (int crashes = 1; crashes <= 2; crashes++)
        {
            App.Until(() => Top is FailLevelPopup { Locked: false }, 60);
            App.Advance(.5f);
            App.Click(((FailLevelPopup)Top).BuyButton.Rect);
            App.Until(() => race.IsFlying);
        }
        Assert.Equal((cash - 3, 2), (Inventory.InstanceReadonly.cash, race.Game.RaceData.boughtLives));

        // Escape asks whether to leave, and once more means to stay. The race waits for the player then.
        App.Press(Key.Escape);
        App.Until(() => Top is LeaveLevelPopup { Locked: false });
        App.Press(Key.Escape);
        App.Until(() => race.IsWaiting);
        App.Click(race.CloseButton.Rect);
        App.Until(() => Top is LeaveLevelPopup { Locked: false });
        App.Advance(.5f);
        // First it is shown what would be lost.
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
    public void AfterAVideoTheRaceWaitsForThePlayer()
    {
        App.Await(new Promotions.StartMinigame { data = Data }.WaitForServerApprove());
        var race = Fly(seed: 7, level: 11);
        App.Click(App.Center(race.Rect));
        App.Until(() => Top is FailLevelPopup { Locked: false }, 60);
        App.Advance(.5f);
        // The first time it costs nothing.
        Assert.False(((FailLevelPopup)Top).ShowAdvButton.Object.Active);
        App.Click(((FailLevelPopup)Top).BuyButton.Rect);
        App.Until(() => race.IsFlying);
        App.Until(() => Top is FailLevelPopup { Locked: false }, 60);
        App.Advance(.5f);
        _game.WatchVideo(((FailLevelPopup)Top).ShowAdvButton.Rect);
        App.Until(() => race.IsWaiting);
        App.Click(App.Center(race.Rect));
        Assert.True(race.IsFlying);
        Assert.Equal(1, Race.Progress!.GetAdsRedeemIndex());
    }

    /// <summary>A window that hung, was moved or hidden has only made the race wait.</summary>
    [Fact]
    public void NobodyCrashesWhileTheyCantSteer()
    {
        var race = Begin();
        App.Press(Key.Down);
        App.Advance(1);
        float before = race.Game.Plane.CoursePosition.X;
        App.Stall(() => { });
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

    /// <summary>The event ends while somebody flies. They come home all the same, and get their place.</summary>
    [Fact]
    public void AnEventThatEndsUnderARaceIsSummedUp()
    {
        var race = Begin();
        race.CompleteLevel(60);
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
        // The diamonds are still on their way to the purse.
        App.Advance(4);
        Assert.InRange(Inventory.InstanceReadonly.cash, cash + 3, cash + 10);
    }

    /// <summary>The first race comes home when the event is over. What it brings is seen before the event goes.</summary>
    [Fact]
    public void AFirstRaceCountsAlsoAfterTheEnd()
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

    /// <summary>Whoever loses the connection in a race has lost it. Once the plane is home, its flags are safe, also before they are counted.</summary>
    [Fact]
    public void ARestartTakesTheRaceButNotWhatWasWon()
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

    /// <summary>No track can be made of such a seed, and only a race that was won brings another.</summary>
    [Fact]
    public void ARaceThatCantBeFlownCostsNothingAndTheNextStartMendsIt()
    {
        App.Await(new SpoilSeed().WaitForServerApprove());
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

    /// <summary>What came home is counted as soon as the server takes it, once, and double after another one that was won.</summary>
    [Fact]
    public void AWonRaceThatTheServerDoesntTakeIsCountedLater()
    {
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
        // The game may end before the device has heard that it was counted. The next race doesn't bring it again.
        LocalStorage.LocalStorageData<PlaneMiniGameScreen, WonRace>.Player().run = Race.Progress!.guid;
        Begin();
        Restart();
        Assert.Equal(40, Race.Progress!.Score);
    }

    /// <summary>The longest race. Flags, lanes and all else that is met take no memory.</summary>
    [Fact]
    public void ARaceTakesLittleTimeAndMemory()
    {
        App.Await(new Promotions.StartMinigame { data = Data }.WaitForServerApprove());
        var race = Fly(seed: 7, level: 11);
        // The farm below lives on, and its animals take some.
        WorldController.Instance!.Home!.Object.Active = false;
        var costs = new List<FrameCost>(4000);
        new RacePilot(App, race).Fly(eachFrame: () => costs.Add(App.LastFrame));
        App.Until(() => Top is PlaneMiniGameWinScreen);
        Assert.Equal(1, race.Game.RaceProgress);
        Assert.InRange(costs.Count, 1200, 4000);
        // The opening of the screen ends in the first second, and the last frame begins the end. Every few seconds the game looks after itself,
        // and a race may last three times as long as another.
        var memory = costs.Skip(60).SkipLast(1).Select(cost => cost.AllocatedBytes).OrderDescending().Skip(costs.Count / 200);
        Assert.InRange(memory.Sum(), 0, 5000);
        // Others may be at work on the machine.
        Assert.InRange(costs.Select(cost => cost.MainThreadMilliseconds).Order().ElementAt(costs.Count / 4), 0, 1);
    }

    [Theory]
    [InlineData(TutorialId.PlaneMiniGameControlTutorial, 0)]
    [InlineData(TutorialId.PlaneMiniGameBarrierTutorial, 1)]
    [InlineData(TutorialId.PlaneMiniGameMultiplyBooster, 2)]
    public void OceanExplainsWhatIsMetFirst(TutorialId lesson, int level)
    {
        App.Await(new Promotions.StartMinigame { data = Data }.WaitForServerApprove());
        PlaneMiniGameScreen race = null!;
        new Pupil(App).Learn(lesson, () =>
        {
            race = Fly(seed: 2, level);
            if (lesson == TutorialId.PlaneMiniGameMultiplyBooster)
                new RacePilot(App, race).Fly();
            else if (lesson == TutorialId.PlaneMiniGameBarrierTutorial)
                App.Press(Key.Up);
        });
        // Then the race goes on.
        new RacePilot(App, race).Fly();
        App.Until(() => Top is PlaneMiniGameWinScreen or FailLevelPopup);
    }

    /// <summary>What the first race that was won brings, and a name on the ranking.</summary>
    [Theory]
    [InlineData(TutorialId.PlaneMiniGameRaceAwardTutorial)]
    [InlineData(TutorialId.PlaneMiniGameStageAwardTutorial)]
    [InlineData(TutorialId.PlaneMiniGameLeaderboardTutorial)]
    [InlineData(TutorialId.PlaneMiniGameDoubleScoreTutorial)]
    public void OceanExplainsWhatARaceBrings(TutorialId lesson) => new Pupil(App).Learn(lesson, () =>
    {
        Begin().CompleteLevel(60);
        App.Until(() => Top is PlaneMiniGameWinScreen);
        while (Top is not MinigamesMainScreen { Locked: false, Score.Locked: false } && !TutorialSystem.active)
            if (Top is PlaneMiniGameWinScreen { Locked: false } home)
                App.Click(home.ContinueButton.Rect);
            else
                TakeAwards();
    });

    /// <summary>A track that others reach much later.</summary>
    PlaneMiniGameScreen Fly(int seed, int level)
    {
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

    /// <summary>By the button of the event's screen.</summary>
    PlaneMiniGameScreen Begin()
    {
        App.Await(Race.ShowMainScreen(Race.CreateScreenData(false)));
        App.Advance(.5f);
        // A race was lost with the game.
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

    /// <summary>Whatever is handed over at the moment.</summary>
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

    sealed class SpoilSeed : Module<Promotions>.Request
    {
        protected override void Process(Promotions promotions) => promotions.progress.Values.OfType<PlaneEventPromoProgress>().Single().Seed = 0;
    }

    sealed class GiveCash : Module<Inventory>.Request
    {
        protected override void Process(Inventory inventory) => inventory.Award(ItemStack.Cash(50), checkStorage: false, TransactionSource.MiniGameMarket);
    }
}
