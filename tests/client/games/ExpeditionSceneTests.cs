using System.Runtime.CompilerServices;

namespace Corvane.Client.Tests;

/// <summary>Tests the music and the sounds of the expedition upriver, and what happens when the player leaves it.</summary>
public sealed class ExpeditionSceneTests : UpriverTests
{
    [Fact]
    public void ExpeditionBeginsWithMusic()
    {
        GoUpriver();
        App.Until(() => Scenario.Active.Count > 0 && HasMusic());

        static bool HasMusic() =>
            SceneMusic.Get()!.Object.AllBelow<AudioSource>().ToArray().Any(source => source is { isPlaying: true, clip.Name: "tune-lanterns" });
    }

    [Fact]
    public void ClearingAndBuildingAreHeard()
    {
        StartExpedition();
        foreach (var grass in FirstGrass)
        {
            ExpeditionSceneDemolitionQueue.Get()!.AddToQueue(grass);
            // The avatar begins to work, and then the grass disappears.
            App.Until(() => IsHeard("saw"), 20);
            App.Until(() => IsHeard("sweep"));
        }

        // The three tufts of grass are exactly what the tent needs.
        App.Until(() => GetState(Grass) == NodeState.Completed);
        var tent = (ENodeNeedResourcesBehaviour)ExpeditionSystem.GetNodeBehaviour(Upriver[Tent])!;
        tent.Pay(Find(tent.Node.sceneRef)).Forget();
        App.Until(() => IsHeard("built"));

        // The names are those in content/sounds.txt.
        static bool IsHeard(string sound) => SoundEmitters.Runtime.Any(emitter => emitter.ClipGUID == sound);
    }

    [Fact]
    public void TripsToTheExpeditionLeaveNoObjectsBehind()
    {
        // The number of components varies a little, for example with the traffic. If objects stayed behind, it would grow with each trip.
        const int tolerance = 50;
        StartExpedition();
        // The first visit may load things that stay.
        VisitHome();
        int before = VisitHome();
        for (int visit = 0; visit < 3; visit++)
            Assert.InRange(VisitHome(), before - tolerance, before + tolerance);

        // Goes home, counts the components of all scenes there, and returns to the expedition.
        int VisitHome()
        {
            App.Click(Hud.HomeButton.Rect);
            App.Until(() =>
                WorldController.Instance is { IsAtHome: true } && ScreenController.Instance.IsScreen<MainScreen>() && !ScreenController.Instance.InTransition);
            App.Advance(1);
            int count = 0;
            foreach (var scene in Engine.App.Scenes.Loaded)
                count += scene.All<Component>().ToArray().Length;
            App.Await(ExpeditionSystem.GetActiveExpedition(Upriver)!.LoadCurrentLocation());
            App.Advance(1);
            return count;
        }
    }

    /// <summary>If anything still referred to the scene, such as a subscription, each trip would need more memory.</summary>
    [Fact]
    public void SceneIsFreedWhenThePlayerGoesHome()
    {
        var trip = new ExpeditionTrip(Game);
        var leftScenes = new List<WeakReference>();
        for (int i = 0; i < 4; i++)
        {
            trip.GoToExpedition();
            leftScenes.Add(GetCurrentScene());
            trip.GoHome();
        }
        // The game may remember the last visit until the next one begins.
        trip.GoToExpedition();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.Equal(0, leftScenes.Count(scene => scene.IsAlive));
    }

    /// <summary>The restart interrupts the scenario, so the HUD appears again. At that moment there is no profile whose values it could show.</summary>
    [Fact]
    public void GameCanRestartDuringAScenario()
    {
        GoUpriver();
        App.Until(() => Scenario.Active.Count > 0);
        App.Advance(1);
        App.Await(Initialization.RestartGame());
        App.Until(() => WorldController.Instance is { IsAtHome: true } && Top is MainScreen);
    }

    // If this were a part of the test, the test's own variables could keep the scene in memory.
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference GetCurrentScene() => new(WorldController.Instance!.CurrentScene);
}
