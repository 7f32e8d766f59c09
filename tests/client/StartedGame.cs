using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>The whole game in the engine's test host, as a new player finds it.</summary>
sealed class StartedGame : IDisposable
{
    /// <summary>Nobody ends the game of a test that has failed in its constructor, and the next one would wait for that for ever.</summary>
    static StartedGame? s_running;

    /// <param name="draws">False saves the time for tests that look at nothing.</param>
    /// <param name="prepare">Done first. No other test's game runs then.</param>
    /// <param name="tutorials">The player is led through the game, as a new one is. Else they know it all.</param>
    /// <param name="frameTime">Seconds of each frame. Long ones save time where much is to be seen.</param>
    /// <param name="events">They come by the calendar. Else there are none, whatever day it is.</param>
    /// <param name="tales">They begin by themselves, and lay the river dry. Else none is told.</param>
    public StartedGame(bool draws = false, Action? prepare = null, bool tutorials = false, float frameTime = 1 / 60f, bool events = false, bool tales = false)
    {
        s_running?.Dispose();
        GameProcess.Prepare();
        App = TestApp.Start(new() { WindowSize = new(1280, 720), Draws = draws, FrameTime = frameTime, TemplateAssemblies = [typeof(Initialization).Assembly, typeof(StartedGame).Assembly] });
        s_running = this;
        try
        {
            prepare?.Invoke();
            App.Await(Initialization.StartGame());
            // The server would refuse to begin one that is switched off meanwhile.
            App.Until(() => !Connection.Current!.Requests.Any(request => request is Promotions.StartPromo));
            foreach (var data in GameData.All<EventData>())
                data.enabled.settingsEnabled = events;
            foreach (var tale in GameData.All<TaleData>())
                tale.enabled = tales;
            if (!tutorials)
            {
                new FinishTutorials().Run();
                WorldController.Instance!.CameraController.SetCameraPosition(HomeScene.StartPosition);
            }
            // The loading screen fades away.
            App.Advance(1);
        }
        catch
        {
            // The next test would wait for this app to end.
            Dispose();
            throw;
        }
    }

    public TestApp App { get; }

    /// <summary>Done last, while the next test still waits.</summary>
    public Action? Ending { get; init; }

    /// <summary>Leaves the scene that begins to play.</summary>
    public void SkipScene()
    {
        App.Until(() => Scenario.IsLetterboxActive);
        App.Advance(1);
        App.Press(Key.Escape);
        App.Until(() => Scenario.Active.Count == 0, 3);
        App.Advance(1);
    }

    /// <summary>Moves the client's clock on, and stops it. Grass doesn't grow and a season brings no tasks then: the server, whose clock goes its way, would refuse them. Its next answer brings the time back; where that matters, take <see cref="GoTo"/>.</summary>
    public void Pass(Duration time)
    {
        GameSceneGrass.Get().Alive()?.DestroyComponent();
        GameSceneSeasonPass.Get().Alive()?.DestroyComponent();
        App.Frames();
        ((ClientProfile)Profile.current!).SyncWithServerTime(GameTime.time + time, force: false, frozen: true);
        App.Frames();
    }

    /// <summary>The clocks of both sides go there and stop.</summary>
    public void GoTo(Timestamp time) => App.Await(new MoveClock { time = time }.WaitForServerApprove());

    /// <summary>Ends the game and starts it again when that much time has passed. Then the clock stands still.</summary>
    /// <param name="time">That much later.</param>
    /// <param name="change">What the player has got meanwhile.</param>
    /// <param name="people">Who moved into the town without a house, so that more of it can be opened.</param>
    /// <param name="build">What has become of the town.</param>
    /// <param name="quests">What the player has done for others.</param>
    /// <param name="dog">How far the dog is.</param>
    /// <param name="grass">What has grown on the farm.</param>
    /// <param name="map">Where things have come to stand on the farm.</param>
    /// <param name="knowsSeason">Nobody introduces a season that begins now.</param>
    public void RestartLater(Duration time, Action<Inventory>? change = null, int people = 0, Action<PlayerCity>? build = null, Action<Quests>? quests = null, Action<FarmDog>? dog = null, Action<Grass>? grass = null, Action<PlayerMap>? map = null, bool knowsSeason = true)
    {
        string player = Connection.Current!.profile.id!;
        var later = GameTime.time + time;
        // The game itself never loses its profile while a screen opens.
        App.Until(() => Connection.Current!.RequestsCount == 0 && !ScreenController.Instance.InTransition);
        App.Await(Connection.Disconnect());
        App.Await(LocalServerControllerBinding.StopLocalServer());

        var file = new ProfileFile(LocalServerControllerBinding.GetProfilePath(player));
        var profile = file.Read()!;
        Edit<Status>(profile, status => status.frozenTime = later);
        if (change != null)
            Edit(profile, change);
        if (people > 0)
            Edit<Cheat>(profile, cheat => cheat.population = people);
        if (build != null)
            Edit(profile, build);
        if (quests != null)
            Edit(profile, quests);
        if (dog != null)
            Edit(profile, dog);
        if (grass != null)
            Edit(profile, grass);
        if (map != null)
            Edit(profile, map);
        file.Write(profile);
        App.Await(Initialization.RestartGame());
        if (knowsSeason && SeasonPass.InstanceReadonly.IsActive)
            new FinishTutorials { only = TutorialId.SeasonPassIntroTutorial }.Run();
        App.Advance(1);
        if (!knowsSeason || ScreenController.Instance.Peek() is not SeasonPassStartEventScreen)
            return;
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
    }

    /// <summary>Frames in which nothing happens allocate nothing and lay out nothing.</summary>
    /// <param name="place">Where the player is, for the failure.</param>
    public void CheckStill(string place)
    {
        const int Frames = 200;
        var busy = new List<FrameCost>();
        for (int i = 0; i < Frames; i++)
        {
            App.Frames();
            if (App.LastFrame is { AllocatedBytes: > 0 } or { LayoutPasses: > 0 })
                busy.Add(App.LastFrame);
        }
        // Now and then a rabbit hops, or the connection looks after itself.
        Assert.True(busy.Count <= Frames / 5, $"{place}: {string.Join("; ", busy)}");
    }

    /// <summary>Buys a bakery, takes the proposed place, waits until it stands and opens it.</summary>
    public FactoryEntityBehaviour BuildBakery()
    {
        int money = Inventory.InstanceReadonly.money;
        App.Click(MainScreen.Instance!.ShopButton.Rect);
        App.Advance(1);
        App.Click(((ShopScreen)Top).Offers.First().BuyButton.Rect);
        App.Advance(1);
        // A place is proposed; the green button takes it.
        App.Click(MainScreen.Instance!.EditTool.ApplyButton!.Rect);
        App.Advance(.5f);
        Assert.Equal(money - 60, Inventory.InstanceReadonly.money);
        Assert.False(Bakery.IsBuilt);

        RestartLater(Duration.Minutes(1));
        App.Click(Bakery.ui.GetEntityTooltip<BuildEntityTooltip>()!.Object.GetBelow<Pin>()!.Rect);
        App.Advance(1);
        Assert.True(Bakery.IsBuilt);
        App.Click(WorldController.Instance!.WorldToScreenPos(Bakery.Object.WorldPosition));
        App.Advance(1);
        return Bakery;
    }

    static UIScreen Top => ScreenController.Instance.Peek()!;
    static HomeScene Scene => WorldController.Instance!.Home!;
    static FactoryEntityBehaviour Bakery => Scene.PlayerMap.PlayerEntities.OfType<FactoryEntityBehaviour>().Single();

    /// <summary>Presses a button with a price in real money, says yes and takes what was bought.</summary>
    public void Buy(UIRect button)
    {
        App.Click(button);
        App.Advance(.5f);
        App.Click(Engine.App.Scenes.Persistent.Get<NativeDialog>()!.Buttons[0].Rect);
        TakePurchase();
    }

    /// <summary>Something is missing: goes to the bank for it, and comes back to the window that asked for it.</summary>
    /// <param name="stacks">What the player has got there.</param>
    public void VisitBank(params ItemStack[] stacks)
    {
        App.Until(() => Top is NotEnoughResourcesPopup { Locked: false });
        App.Advance(1);
        App.Click(Top.Object.AllBelow<BlockButton>().ToArray().Single(button => button is { IsRunning: true, Object.IsLive: true }).Rect);
        App.Until(() => Top is BankScreen { Locked: false });
        App.Await(new Gift { stacks = stacks }.WaitForServerApprove());
        App.Advance(1);
        App.Press(Key.Escape);
        App.Until(() => Top is not BankScreen && !ScreenController.Instance.IsBusy);
        App.Advance(1);
    }

    /// <summary>The store has answered: closes what shows it, and waits until all has flown to its counter.</summary>
    public void TakePurchase()
    {
        App.Until(() => Top is SuccessBuyScreen);
        App.Advance(1);
        App.Click(new Vector2(640, 100));
        App.Advance(6);
    }

    /// <summary>Presses a button that offers a video, says yes and watches it to its end.</summary>
    public void WatchVideo(UIRect button)
    {
        App.Click(button);
        App.Until(() => Top is AdvertisementConfirmScreen { Locked: false });
        App.Advance(.5f);
        App.Click(((AdvertisementConfirmScreen)Top).playBtn.Rect);
        App.Until(() => Top is NewsreelScreen);
        App.Until(() => Top is not NewsreelScreen, 10);
    }

    /// <summary>The first button of the question that follows a failure. The errors on the way there are expected.</summary>
    public UIRect WaitForQuestion()
    {
        var question = default(NativeDialog);
        App.ExpectErrors(() => App.Until(() => (question = Engine.App.Scenes.Persistent.Get<NativeDialog>()) != null));
        return question!.Buttons[0].Rect;
    }

    /// <summary>Presses "Try again" after a failure, and waits until the game has begun anew. Client and server tell of the failure, each in its time.</summary>
    /// <param name="repair">Done before.</param>
    public void TryAgain(Action? repair = null) => App.ExpectErrors(() =>
    {
        var button = WaitForQuestion();
        repair?.Invoke();
        App.Click(button);
        App.Until(() => Initialization.Initialized);
    });

    static void Edit<T>(ProfileData profile, Action<T> change) where T : Module<T>
    {
        var module = Serialization.Deserialize<T>(profile[typeof(T).Name]!.ToByteBuffer())!;
        change(module);
        profile[typeof(T).Name] = Serialization.Serialize(module).ToByteArray();
    }

    /// <summary>The next test has a device of its own, and so a new player.</summary>
    public void Dispose()
    {
        try
        {
            GameRun.End();
            App.Await(TutorialSystem.Clear());
            App.Await(Connection.Disconnect(resetProfile: true));
            GameProcess.ForgetPlayers(App);
        }
        finally
        {
            s_running = null;
            Ending?.Invoke();
            Initialization.ClearCallbacks();
            // All other tests wait for it.
            App.Dispose();
        }
    }

    sealed class MoveClock : Module<Status>.Request
    {
        public Timestamp time;

        protected override void Process(Status status) => status.frozenTime = time;
    }
}
