using System.Runtime.CompilerServices;
using Corvane.Modules;
using Xunit.Abstractions;

namespace Corvane.Client.Tests;

/// <summary>Tests that the game can restart at any moment.</summary>
/// <param name="output">Receives what the random test does. It is shown if the test fails.</param>
public sealed class RestartTests(ITestOutputHelper output) : GameTests
{
    /// <summary>What can happen when the game restarts.</summary>
    static readonly (string Name, Action Begin)[] Situations =
    [
        ("nothing happens", () => { }),
        ("a screen opens", () => ScreenController.Screen<ShopScreen>().Show().Forget()),
        ("rewards fly", () => DropSystem.Drop([ItemStack.Money(5), ItemStack.Experience(1)], default(Vector3))),
        ("the scene changes", () => WorldController.Instance!.ChangeScene(force: true).Forget()),
        ("a request runs", () => new Status.UpdateNickname { nickname = "Ada" }.Run()),
        // The lock is never released, since the restart must remove it.
        ("automatic screens are locked", () => AutoScreenSystem.Lock()),
    ];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void NothingOfTheOldRunAffectsTheNextOne(int seed)
    {
        string[] scenes = GetScenes();
        var random = new Random(seed);
        var worlds = new List<WeakReference>();
        for (int i = 0; i < 6; i++)
        {
            App.Until(() => Initialization.Initialized);
            worlds.Add(RememberWorld());
            var (name, begin) = Situations[random.Next(Situations.Length)];
            begin();
            RestartAfter(random.Next(80), name);
            // The next restart comes while the game is still loading, which takes about six frames.
            RestartAfter(random.Next(6), "the game is loading");
        }
        App.Until(() => Initialization.Initialized);
        App.Advance(4);

        Assert.Equal(scenes, GetScenes());
        Assert.IsType<MainScreen>(Top);
        Assert.False(LoadingScreen.Instance.Object.Active);
        Assert.Equal(Inventory.InstanceReadonly.money, FakeInventory.Money);
        Assert.False(DropSystem.Active);
        Assert.False(AutoScreenSystem.Locked);
        AssertOldWorldsAreFreed(worlds);

        void RestartAfter(int frames, string situation)
        {
            App.Frames(frames);
            bool hasNewProfile = random.Next(2) == 0, hasNewSession = random.Next(2) == 0;
            output.WriteLine($"Restart {frames} frames after: {situation}. New profile: {hasNewProfile}, new session: {hasNewSession}");
            Initialization.RestartGame(resetProfile: hasNewProfile, resetSession: hasNewSession).Forget();
        }
    }

    /// <summary>Code of the old run opens a screen in each frame of the restart. If it were below the HUD, closing it would also close the HUD.</summary>
    [Fact]
    public void HudIsAlwaysTheLowestScreen()
    {
        var restart = Initialization.RestartGame();
        App.Until(() =>
        {
            ScreenController.Screen<BluePopup>().Show().Forget();
            return restart.IsCompleted;
        });
        App.Await(ScreenController.Instance.CloseAllScreens());
        Assert.IsType<MainScreen>(Top);
    }

    [Fact]
    public void OnlyANewSessionGetsANewId()
    {
        string session = Session.Id;
        var completed = 0;
        EventManager.Instance.AddHandler<Initialization.Complete>(_ => completed++);
        App.Await(Initialization.RestartGame());
        Assert.Equal(session, Session.Id);
        // The handler was called once, immediately, because the first start was already complete. The restart has removed the handler.
        Assert.Equal(1, completed);

        // Two restarts at the same time become one, with the options of both.
        var restarts = Task.WhenAll(Initialization.RestartGame(), Initialization.RestartGame(resetSession: true));
        App.Await(restarts);
        Assert.NotEqual(session, Session.Id);
        Assert.True(Initialization.Initialized);
    }

    /// <summary>The game restarts while a message box is open whose callback also restarts the game. Only one restart must happen.</summary>
    [Fact]
    public void QuestionAboutARestartDoesntCauseASecondOne()
    {
        Alert.AlertWithSupport(GlobalKeys.DisconnectTitle, GlobalKeys.DisconnectMessage, callback: () => Initialization.RestartGame().Forget()).Forget();
        App.Until(() => MobileNative.IsAsking);
        App.Await(Initialization.RestartGame());
        var run = GameRun.Current;
        App.Advance(2);
        Assert.False(run.IsOver);
    }

    static string[] GetScenes()
    {
        var names = new List<string>();
        foreach (var scene in Engine.App.Scenes.Loaded)
            names.Add(scene.Name);
        return [.. names.Order()];
    }

    /// <summary>Returns a weak reference to the world. If the test did this itself, it could keep the world in memory.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference RememberWorld() => new(WorldController.Instance);

    /// <summary>Checks that no world except the current one is still in memory.</summary>
    static void AssertOldWorldsAreFreed(List<WeakReference> worlds)
    {
        // Objects with finalizers are only freed by the second collection.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.DoesNotContain(worlds, world => world.IsAlive && world.Target != WorldController.Instance);
    }
}
