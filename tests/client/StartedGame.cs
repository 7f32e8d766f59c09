using Corvane.Gui.Events;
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
            ChooseContent(events, tales);
            if (!tutorials)
                SkipTutorials();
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
        var later = GameTime.time + time;
        var profile = new SavedProfile(EndGame());
        profile.Edit<Status>(status => status.frozenTime = later);
        if (people > 0)
            profile.Edit<Cheat>(cheat => cheat.population = people);
        profile.Edit(change);
        profile.Edit(build);
        profile.Edit(quests);
        profile.Edit(dog);
        profile.Edit(grass);
        profile.Edit(map);
        profile.Save();

        App.Await(Initialization.RestartGame());
        if (knowsSeason)
            SkipSeasonIntroduction();
        else
            App.Advance(1);
    }

    /// <summary>Enables or disables all events and tales in the records of this game.</summary>
    void ChooseContent(bool events, bool tales)
    {
        // Waits until all promotions have started. The server would refuse to start one after it has been disabled.
        App.Until(() => !Connection.Current!.Requests.Any(request => request is Promotions.StartPromo));
        foreach (var data in GameData.All<EventData>())
            data.enabled.settingsEnabled = events;
        foreach (var tale in GameData.All<TaleData>())
            tale.enabled = tales;
    }

    /// <summary>Completes all tutorials, and moves the camera from the city hall, which new players see first, to its usual position.</summary>
    static void SkipTutorials()
    {
        new FinishTutorials().Run();
        WorldController.Instance!.CameraController.SetCameraPosition(HomeScene.StartPosition);
    }

    /// <summary>Ends the game and its server, and returns the path of the saved profile.</summary>
    string EndGame()
    {
        string player = Connection.Current!.profile.id!;
        // Waits for all requests and screens, because a screen that loses its profile while it opens would log an error.
        App.Until(() => Connection.Current!.RequestsCount == 0 && !ScreenController.Instance.InTransition);
        App.Await(Connection.Disconnect());
        App.Await(LocalServerControllerBinding.StopLocalServer());
        return LocalServerControllerBinding.GetProfilePath(player);
    }

    /// <summary>Completes the tutorial about the season, and closes the screen that introduces a new season.</summary>
    void SkipSeasonIntroduction()
    {
        if (SeasonPass.InstanceReadonly.IsActive)
            new FinishTutorials { only = TutorialId.SeasonPassIntroTutorial }.Run();
        App.Advance(1);
        if (ScreenController.Instance.Peek() is not SeasonPassStartEventScreen)
            return;
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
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
