namespace Corvane.Client.Tests;

/// <summary>Tests the music and the sounds of the expedition upriver, and what happens when the player leaves it.</summary>
public sealed class ExpeditionSceneTests : UpriverTests
{
    [Fact]
    public void ExpeditionHasMusicAndTheSoundsOfWork()
    {
        GoUpriver();
        App.Until(() => Scenario.Active.Count > 0 && HasMusic());
        Game.SkipScene();

        foreach (var grass in FirstGrass)
        {
            ExpeditionSceneDemolitionQueue.Get()!.AddToQueue(grass);
            App.Until(() => IsHeard("saw"), 20);
            App.Until(() => IsHeard("sweep"));
        }

        App.Until(() => GetState(Grass) == NodeState.Completed);
        var building = (ENodeNeedResourcesBehaviour)ExpeditionSystem.GetNodeBehaviour(Upriver[Tent])!;
        building.CompleteNode(Find(building.Node.sceneRef), speedupCash: -1, needFinishTimer: false).Forget();
        App.Until(() => IsHeard("built"));

        static bool HasMusic() =>
            SceneMusic.Get()!.Object.AllBelow<AudioSource>().ToArray().Any(source => source is { isPlaying: true, clip.Name: "tune-lanterns" });

        static bool IsHeard(string sound) => SoundEmitters.Runtime.Any(emitter => emitter.ClipGUID == sound);
    }

    [Fact]
    public void TripsToTheExpeditionLeaveNoObjectsBehind()
    {
        StartExpedition();
        // The first visit may load things that stay.
        VisitHome();
        int before = VisitHome();
        for (int visit = 0; visit < 3; visit++)
            Assert.InRange(VisitHome(), before - 50, before + 50);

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
}
