using System.Runtime.CompilerServices;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests that the game can restart at any moment.</summary>
public sealed class RestartTests
{
    /// <summary>The actions during which the test restarts the game.</summary>
    static readonly Action[] Doings =
    [
        () => { },
        () => ScreenController.Screen<ShopScreen>().Show().Forget(),
        () => DropSystem.Drop([ItemStack.Money(5), ItemStack.Experience(1)], default(Vector3)),
        () => WorldController.Instance!.ChangeScene(force: true).Forget(),
        () => new Status.UpdateNickname { nickname = "Ada" }.Run(),
        () => AutoScreenSystem.Lock(),
    ];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void NothingOfTheOldRunAffectsTheNextOne(int seed)
    {
        using var game = new StartedGame();
        string[] scenes = Scenes();
        var random = new Random(seed);
        var worlds = new List<WeakReference>();
        for (int i = 0; i < 12; i++)
        {
            // Every other restart comes while the game is still loading, which takes about six frames.
            if (i % 2 == 0)
            {
                game.App.Until(() => Initialization.Initialized);
                worlds.Add(Remember());
                Doings[random.Next(Doings.Length)]();
            }
            game.App.Frames(random.Next(i % 2 == 0 ? 80 : 6));
            Initialization.RestartGame(resetProfile: random.Next(2) == 0, resetSession: random.Next(2) == 0).Forget();
        }
        game.App.Until(() => Initialization.Initialized);
        game.App.Advance(4);

        Assert.Equal(scenes, Scenes());
        Assert.IsType<MainScreen>(ScreenController.Instance.Peek());
        Assert.False(LoadingScreen.Instance.Object.Active);
        Assert.Equal((Inventory.InstanceReadonly.money, false, false), (FakeInventory.Money, DropSystem.Active, AutoScreenSystem.Locked));
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.DoesNotContain(worlds, world => world.IsAlive && world.Target != WorldController.Instance);
    }

    /// <summary>The device's clock was a day ahead and is corrected during the game. Without a restart, all timers of the farm would end a day late.</summary>
    [Fact]
    public void GameRestartsWhenTheClockGoesBack()
    {
        using var game = new StartedGame(prepare: () => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay + TimeSpan.FromDays(1)))
        {
            Ending = () => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay)
        };
        var (run, ahead) = (GameRun.Current, Timestamp.Now);
        GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay);
        // The game checks the device's clock in each frame, so it restarts immediately.
        game.App.Frames();
        Assert.True(run.IsOver);
        game.App.Until(() => Initialization.Initialized);
        Assert.True(Timestamp.Now < ahead);
    }

    /// <summary>The scene is destroyed while it is loading. That must not be logged as an error.</summary>
    [Fact]
    public void LoadingOfADestroyedSceneIsCancelled()
    {
        using var app = TestApp.Start();
        var component = Engine.App.Scenes.Create("Place").Add(new SlowlyLoadedComponent());
        var loading = component.LoadScene(null!);
        component.DestroyObject();
        app.Frames();
        component.Land.SetResult();
        app.Until(() => loading.IsCompleted);
        Assert.True(loading.IsCanceled);
    }

    /// <summary>The town disappears before the truck of the sorting yard can leave. That must not be logged as an error.</summary>
    [Fact]
    public void AnimationOfAWonRoundIsCancelled()
    {
        using var game = new StartedGame();
        game.RestartLater(Duration.Zero, build: city => city.slots[BlastData.Instance.needCitySlot]!.BuildInitial(1));
        var animation = RoundWonAnimation.Begin();
        game.App.Await(Initialization.RestartGame());
        // Files load in real time. If they are very fast, the truck has left before the town disappears.
        Assert.True(animation.IsCanceled || animation.IsCompletedSuccessfully);
    }

    /// <summary>The player starts an action that takes a moment, and the game restarts before its end. The action must not continue in the new run.</summary>
    [Fact]
    public void InterruptedActionsDontContinueAfterARestart()
    {
        using var game = new StartedGame();
        Do(() =>
        {
            var shop = (ShopScreen)ScreenController.Instance.Peek()!;
            shop.BuyItem(shop.Offers.First(), isDragged: false).Forget();
        }, before: OpenShop);
        // In the first tutorials, a hand shows how to feed the animals. They show the feed for a moment when the hand passes.
        Do(() => ((IHandTarget)((AnimalsScreen)ScreenController.Instance.Peek()!).Animals.First()).OverHand(),
            before: () => GameScenePlayerMap.Get()!.PlayerEntities.OfType<AnimalsEntityBehaviour>().First().Tap());
        Do(() => ItemFinderUtils.ShowCityBuilding<CityHallEntityBehaviour>(needTap: true).Forget(), before: OpenShop);
        var cell = HomeSceneGrid.Get()!.Rect.Cells.First(cell => HomeSceneGrid.Get()!.CellTest(cell, HomeSceneGrid.Flags.FarmFree));
        game.RestartLater(Duration.Zero, grass: grass => grass.AddEntity(GrassData.Instance!.entities[0].itemId, cell.x, cell.y));
        Do(() => GameSceneGrass.Get()!.Entities.First().Tap());

        void OpenShop() => game.App.Await(ScreenController.Screen<ShopScreen>().Show());

        void Do(Action doing, Action? before = null)
        {
            before?.Invoke();
            game.App.Advance(1);
            doing();
            game.App.Await(Initialization.RestartGame());
            game.App.Advance(2);
        }
    }

    /// <summary>Code of the old run opens a screen in each frame of the restart. If it were below the HUD, closing it would also close the HUD.</summary>
    [Fact]
    public void HudIsAlwaysTheLowestScreen()
    {
        using var game = new StartedGame();
        var restart = Initialization.RestartGame();
        game.App.Until(() =>
        {
            ScreenController.Screen<BluePopup>().Show().Forget();
            return restart.IsCompleted;
        });
        game.App.Await(ScreenController.Instance.CloseAllScreens());
        Assert.IsType<MainScreen>(ScreenController.Instance.Peek());
    }

    /// <summary>Between the old connection and the next login, the game knows only the device's time. Here, the device's clock is a day ahead.</summary>
    [Fact]
    public void TimersDontEndDuringARestart()
    {
        using var game = new StartedGame();
        game.GoTo(GameTime.realtime - Duration.Days(1));
        int ends = 0;
        // Each timer reads the clock once per second. They start in different frames, so that at least one reads it during the restart.
        for (int i = 0; i < 60; i++)
        {
            MainScreen.Instance!.Object.AddChild(new DisplayTimer
            {
                progressBar = new(new Bar(Tone.Honey)),
                onTimer = () => ends++,
                range = TimeRange.FromNow(Duration.Hours(1))
            });
            game.App.Frames();
        }
        game.App.Await(Initialization.RestartGame());
        Assert.Equal(0, ends);
    }

    /// <summary>The message "Playing elsewhere" stops the game's clock. If the player then opens a link to the game, the game must still restart.</summary>
    [Fact]
    public void GameCanRestartWhileItsClockIsStopped()
    {
        using var game = new StartedGame();
        TutorialSystem.Start(async () => await TutorialSteps.AnyTap()).Forget();
        game.App.ExpectErrors(() =>
        {
            ScreenController.Instance.ShowConcurrentConnectionPopup().Forget();
            game.App.Frames(30);
        });
        game.App.Await(Initialization.RestartGame());
        Assert.Equal(1, App.Clock.Scale);
    }

    [Fact]
    public void OnlyANewSessionGetsANewId()
    {
        using var game = new StartedGame();
        string session = Session.Id;
        var completed = 0;
        EventManager.Instance.AddHandler<Initialization.Complete>(_ => completed++);
        game.App.Await(Initialization.RestartGame());
        Assert.Equal(session, Session.Id);
        // The handler was called once, immediately, because the first start was already complete. The restart has removed the handler.
        Assert.Equal(1, completed);

        // Two restarts at the same time become one, with the options of both.
        var restarts = Task.WhenAll(Initialization.RestartGame(), Initialization.RestartGame(resetSession: true));
        game.App.Await(restarts);
        Assert.NotEqual(session, Session.Id);
        Assert.True(Initialization.Initialized);
    }

    /// <summary>The game restarts while a message box is open whose callback also restarts the game. Only one restart must happen.</summary>
    [Fact]
    public void QuestionAboutARestartDoesntCauseASecondOne()
    {
        using var game = new StartedGame();
        Alert.AlertWithSupport(GlobalKeys.DisconnectTitle, GlobalKeys.DisconnectMessage, callback: () => Initialization.RestartGame().Forget()).Forget();
        game.App.Until(() => MobileNative.IsAsking);
        game.App.Await(Initialization.RestartGame());
        var run = GameRun.Current;
        game.App.Advance(2);
        Assert.False(run.IsOver);
    }

    static string[] Scenes()
    {
        var names = new List<string>();
        foreach (var scene in App.Scenes.Loaded)
            names.Add(scene.Name);
        return [.. names.Order()];
    }

    /// <summary>Returns a weak reference to the world. This is a method of its own, so that the test doesn't keep the world in memory.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference Remember() => new(WorldController.Instance);

    sealed class SlowlyLoadedComponent : WorldComponent<SlowlyLoadedComponent>
    {
        public TaskCompletionSource Land { get; } = new();

        protected override async Task OnLoadScene()
        {
            await Land.Task;
            Object.AddChild(new SlowlyLoadedComponent());
        }
    }
}
