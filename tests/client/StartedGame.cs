using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Tests;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Runs the whole game in the engine's test host, with a new player.</summary>
sealed class StartedGame : IDisposable
{
    /// <summary>The running game, or null. A test that fails in its constructor doesn't dispose its game, so the next <see cref="StartedGame"/> does.</summary>
    static StartedGame? s_running;

    /// <param name="draws">Whether the game renders its frames. Tests that don't look at pictures are faster without.</param>
    /// <param name="prepare">A callback that runs before the game starts, when no game of another test is running.</param>
    /// <param name="tutorials">Whether tutorials start as for every new player. Otherwise all are already completed.</param>
    /// <param name="frameTime">The duration of one frame, in seconds. Long frames make long tests faster.</param>
    /// <param name="events">Whether events take place as scheduled. Otherwise all are disabled, except the season.</param>
    /// <param name="tales">Whether tales start automatically. Otherwise all are disabled.</param>
    public StartedGame(bool draws = false, Action? prepare = null, bool tutorials = false, float frameTime = 1 / 60f, bool events = false, bool tales = false)
    {
        s_running?.Dispose();
        GameProcess.Prepare();
        App = TestApp.Start(new()
        {
            WindowSize = new(1280, 720),
            Draws = draws,
            FrameTime = frameTime,
            TemplateAssemblies = [typeof(Initialization).Assembly, typeof(StartedGame).Assembly]
        });
        s_running = this;
        Engine.App.Scenes.Persistent.Add(new PriceCheck());
        try
        {
            prepare?.Invoke();
            App.Await(Initialization.StartGame());
            // Waits until all promotions have started. The server would refuse to start one after it has been disabled below.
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
            // Waits until the loading screen has faded out.
            App.Advance(1);
        }
        catch
        {
            // The next test can't start before this app has ended.
            Dispose();
            throw;
        }
    }

    public TestApp App { get; }

    /// <summary>A callback that runs when the game has ended, before the next test can start.</summary>
    public Action? Ending { get; init; }

    /// <summary>Waits until a scenario starts, and skips it.</summary>
    public void SkipScene()
    {
        App.Until(() => Scenario.IsLetterboxActive);
        App.Advance(1);
        App.Press(Key.Escape);
        App.Until(() => Scenario.Active.Count == 0, 3);
        App.Advance(1);
    }

    /// <summary>Moves the client's clock forward and stops it there. The server's next response sets it back. <see cref="GoTo"/> moves both clocks.</summary>
    /// <remarks>Removes the components for grass and the season, because the server, whose clock hasn't moved, would refuse their requests.</remarks>
    public void Pass(Duration time)
    {
        GameSceneGrass.Get().Alive()?.DestroyComponent();
        GameSceneSeasonPass.Get().Alive()?.DestroyComponent();
        App.Frames();
        ((ClientProfile)Profile.current!).SyncWithServerTime(GameTime.time + time, force: false, frozen: true);
        App.Frames();
    }

    /// <summary>Sets the clocks of client and server to this time and stops them. To end a timer, go at least a second past its end.</summary>
    public void GoTo(Timestamp time) => App.Await(new MoveClock { time = time }.WaitForServerApprove());

    /// <summary>Does something in the game, and checks that it takes and gives exactly these stacks and nothing else.</summary>
    /// <remarks>Covers everything that <see cref="Possessions.Read"/> returns. The clock must not move meanwhile, because energy grows with time.</remarks>
    public static void Exchange(Action action, IEnumerable<ItemStack> price, IEnumerable<ItemStack> reward)
    {
        // Reads the expected stacks first, because the action can change the objects that contain them.
        string expected = Possessions.DescribeChanges(price, reward);
        var before = Possessions.Read();
        action();
        Assert.Equal(expected, Possessions.DescribeChanges(before, Possessions.Read()));
    }

    /// <summary>Ends the game, changes its saved profile, and starts it again with the clock stopped at a later time.</summary>
    /// <param name="time">The time that passes between the end and the start.</param>
    /// <param name="change">A change to the inventory, or null. No profile is loaded meanwhile, so methods that send events, such as Spend, fail.</param>
    /// <param name="people">The number of additional citizens, so that more districts can be unlocked.</param>
    /// <param name="build">A change to the town, or null. The lots of a new district exist only after the next start: restart again to build there.</param>
    /// <param name="quests">A change to the quests, or null.</param>
    /// <param name="dog">A change to the farm's dog, or null.</param>
    /// <param name="grass">A change to the wild grass on the farm, or null.</param>
    /// <param name="map">A change to the objects on the farm, or null.</param>
    /// <param name="knowsSeason">Whether the player already knows the season. Otherwise a new season is introduced.</param>
    public void RestartLater(
        Duration time,
        Action<Inventory>? change = null,
        int people = 0,
        Action<PlayerCity>? build = null,
        Action<Quests>? quests = null,
        Action<FarmDog>? dog = null,
        Action<Grass>? grass = null,
        Action<PlayerMap>? map = null,
        bool knowsSeason = true)
    {
        string player = Connection.Current!.profile.id!;
        var later = GameTime.time + time;
        // Waits for all requests and screens, because a screen that loses its profile while it opens would log an error.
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

    /// <summary>Checks that the game neither allocates memory nor computes the layout in frames in which nothing happens.</summary>
    /// <param name="situation">What the player sees at the moment, for the failure message.</param>
    public void CheckStill(string situation)
    {
        const int Frames = 200;
        var busy = new List<FrameCost>();
        for (int i = 0; i < Frames; i++)
        {
            App.Frames();
            if (App.LastFrame is { AllocatedBytes: > 0 } or { LayoutPasses: > 0 })
                busy.Add(App.LastFrame);
        }
        // A few frames may be busy, for example because a rabbit hops or the client contacts the server.
        Assert.True(busy.Count <= Frames / 5, $"{situation}: {string.Join("; ", busy)}");
    }

    /// <summary>Buys a bakery in the shop, places it where the game proposes, waits until it is built, and opens its panel.</summary>
    /// <remarks>Also gives the experience for the building. Restarts the game, so entities that were found before are destroyed.</remarks>
    public FactoryEntityBehaviour BuildBakery()
    {
        int money = Inventory.InstanceReadonly.money;
        App.Click(MainScreen.Instance!.ShopButton.Rect);
        App.Advance(1);
        App.Click(((ShopScreen)Top).Offers.First().BuyButton.Rect);
        App.Advance(1);
        // The game proposes a position, and the green button accepts it.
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

    /// <summary>Clicks a button with a price in real money, confirms the purchase and collects what was bought.</summary>
    public void Buy(UIRect button)
    {
        App.Click(button);
        App.Advance(.5f);
        App.Click(Engine.App.Scenes.Persistent.Get<NativeDialog>()!.Buttons[0].Rect);
        TakePurchase();
    }

    /// <summary>Opens the bank from the popup about missing currency, receives items there, and leaves the bank again.</summary>
    /// <param name="stacks">What the player receives in the bank.</param>
    public void VisitBank(params ItemStack[] stacks)
    {
        App.Until(() => Top is NotEnoughResourcesPopup { Locked: false });
        App.Advance(1);
        App.Click(Top.Object.AllBelow<BlockButton>().ToArray().Single(button => button is { IsRunning: true, Object.IsLive: true }).Rect);
        App.Until(() => Top is BankScreen { Locked: false });
        App.Await(new ChangeInventory { stacks = stacks }.WaitForServerApprove());
        App.Advance(1);
        App.Press(Key.Escape);
        App.Until(() => Top is not BankScreen && !ScreenController.Instance.IsBusy);
        App.Advance(1);
    }

    /// <summary>Closes the screen that shows a purchase, and waits until the purchased items have reached their counters.</summary>
    public void TakePurchase()
    {
        App.Until(() => Top is SuccessBuyScreen);
        App.Advance(1);
        App.Click(new Vector2(640, 100));
        App.Advance(6);
    }

    /// <summary>Clicks a button that offers a rewarded video, confirms, and watches the video to its end.</summary>
    public void WatchVideo(UIRect button)
    {
        App.Click(button);
        App.Until(() => Top is AdvertisementConfirmScreen { Locked: false });
        App.Advance(.5f);
        App.Click(((AdvertisementConfirmScreen)Top).playBtn.Rect);
        App.Until(() => Top is NewsreelScreen);
        App.Until(() => Top is not NewsreelScreen, 10);
    }

    /// <summary>Waits for a message box and returns its first button. Errors that are logged in the meantime don't fail the test.</summary>
    public UIRect WaitForQuestion()
    {
        var question = default(NativeDialog);
        App.ExpectErrors(() => App.Until(() => (question = Engine.App.Scenes.Persistent.Get<NativeDialog>()) != null));
        return question!.Buttons[0].Rect;
    }

    /// <summary>Clicks "Try again" in the message box after a failure, and waits until the game has restarted. Client and server may log errors.</summary>
    /// <param name="repair">A callback that runs before the click, for example to remove the cause of the failure. Null for none.</param>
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

    /// <summary>Ends the game and deletes its player. The next test starts with a new one.</summary>
    public void Dispose()
    {
        try
        {
            // As before a restart: screens that are still opening lose their data, which isn't an error.
            GameRun.End(isLoading: true);
            App.Await(TutorialSystem.Clear());
            App.Await(Connection.Disconnect(resetProfile: true));
            GameProcess.ForgetPlayers(App);
        }
        finally
        {
            s_running = null;
            Ending?.Invoke();
            // The next test may open screens without starting the game.
            GameRun.End();
            Initialization.ClearCallbacks();
            // Must run even after an error, because the next test can't start before this app has ended.
            App.Dispose();
        }
    }

    sealed class MoveClock : Module<Status>.Request
    {
        public Timestamp time;

        protected override void Process(Status status) => status.frozenTime = time;
    }
}
