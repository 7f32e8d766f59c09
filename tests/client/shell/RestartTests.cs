using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;
using Engine.Testing;
using System.Runtime.CompilerServices;

namespace Corvane.Client.Tests;

/// <summary>The game may have to start anew at any moment.</summary>
public sealed class RestartTests
{
    /// <summary>What a player may be doing when it happens.</summary>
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
    public void NothingOfTheOldRunReachesTheNext(int seed)
    {
        using var game = new StartedGame();
        string[] scenes = Scenes();
        var random = new Random(seed);
        var worlds = new List<WeakReference>();
        for (int i = 0; i < 12; i++)
        {
            // Every other restart comes while the one before still loads.
            if (i % 2 == 0)
            {
                game.App.Until(() => Initialization.Initialized);
                worlds.Add(Remember());
                Doings[random.Next(Doings.Length)]();
            }
            game.App.Frames(random.Next(80));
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

    /// <summary>They were to take a day longer than they do.</summary>
    [Fact]
    public void WaitsEndWhenAClockThatWasAheadIsSetRight()
    {
        using var game = new StartedGame(prepare: () => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay + TimeSpan.FromDays(1))) { Ending = () => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay) };
        var (run, ahead) = (GameRun.Current, Timestamp.Now);
        GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay);
        // At once: server and client no longer agree what is ready.
        game.App.Frames();
        Assert.True(run.IsOver);
        game.App.Until(() => Initialization.Initialized);
        Assert.True(Timestamp.Now < ahead);
    }

    /// <summary>What fails because the place is gone is no error.</summary>
    [Fact]
    public void APlaceMayGoWhileItLoads()
    {
        using var app = TestApp.Start();
        var place = Engine.App.Scenes.Create("Place").Add(new HalfLoaded());
        var loading = place.LoadScene(null!);
        place.DestroyObject();
        app.Frames();
        place.Land.SetResult();
        app.Until(() => loading.IsCompleted);
        Assert.True(loading.IsCanceled);
    }

    /// <summary>What the player has just clicked would go on in a game that is gone.</summary>
    [Fact]
    public void WhatWasAboutToHappenDoesNot()
    {
        using var game = new StartedGame();
        Do(() =>
        {
            var shop = (ShopScreen)ScreenController.Instance.Peek()!;
            shop.BuyItem(shop.Offers.First(), isDragged: false).Forget();
        }, before: OpenShop);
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

    /// <summary>Until the next login there is only the device's clock.</summary>
    [Fact]
    public void NobodysTimeIsUpBecauseTheGameRestarts()
    {
        using var game = new StartedGame();
        game.GoTo(GameTime.realtime - Duration.Days(1));
        int ends = 0;
        // They look at the clock once a second, each in another frame.
        for (int i = 0; i < 60; i++)
        {
            MainScreen.Instance!.Object.AddChild(new DisplayTimer { progressBar = new(new Bar(Tone.Honey)), onTimer = () => ends++, range = TimeRange.FromNow(Duration.Hours(1)) });
            game.App.Frames();
        }
        game.App.Await(Initialization.RestartGame());
        Assert.Equal(0, ends);
    }

    /// <summary>"Playing elsewhere" lets the world stand still. A link leads on from there.</summary>
    [Fact]
    public void AGameThatStandsStillCanStartAnew()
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
        // It was called for the start that had been; the next one is no business of an old listener.
        Assert.Equal(1, completed);

        // Two at once are one, with all that either asked for.
        var restarts = Task.WhenAll(Initialization.RestartGame(), Initialization.RestartGame(resetSession: true));
        game.App.Await(restarts);
        Assert.NotEqual(session, Session.Id);
        Assert.True(Initialization.Initialized);
    }

    /// <summary>Nobody can answer it any more, and that counts as a yes.</summary>
    [Fact]
    public void TheQuestionWhetherToStartAnewMakesNoSecondStart()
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

    /// <summary>In a method of its own, so that the test itself doesn't hold it.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference Remember() => new(WorldController.Instance);

    sealed class HalfLoaded : WorldComponent<HalfLoaded>
    {
        public TaskCompletionSource Land { get; } = new();

        protected override async Task OnLoadScene()
        {
            await Land.Task;
            Object.AddChild(new HalfLoaded());
        }
    }
}
