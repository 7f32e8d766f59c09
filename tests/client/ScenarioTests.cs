/*
 * Runs scenes in a live game and compares what they touch before and after. Each test takes a
 * snapshot through Borrowed, starts a scene with Scenario.Start, drives the game forward with App
 * and takes a second snapshot. The scene plays to its end, is skipped, is cut off by a restart or
 * fails. The test runner creates the class anew for each test, so each has its own game, which
 * Dispose ends.
 */
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Scenes come and go, and the world behind them is as it was.</summary>
public sealed class ScenarioTests : IDisposable
{
    readonly StartedGame _game = new(frameTime: .1f);

    TestApp App => _game.App;

    /// <summary>What a scene borrows, and has to give back.</summary>
    static object Borrowed
    {
        get
        {
            var world = WorldController.Instance!;
            var (camera, sun) = (world.CameraController, Engine.App.Graphics.Sun);
            // The tuple compares by value, element by element, even when boxed as an object. The
            // names are sorted and joined into one string because two sequences would compare by
            // reference, and so that the order in which people are found doesn't matter.
            return (Round(camera.Focus.X), Round(camera.Focus.Y), Round(camera.Size), sun.Color, sun.Sky, sun.Ground, Engine.App.Pointers.Gate, TutorialSystem.active,
                MainScreen.Instance!.state, world.Locked, ScreenController.Instance.Locked, string.Join(",", People(world).Order()));
        }
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EachSceneEndsInTimeAndLeavesEverythingAsItWas()
    {
        _game.RestartLater(Duration.Zero, wallet => wallet.level = 40, people: 500, build: city => city.lastDistrict = 3);
        App.Advance(1);
        // One snapshot serves all scenes, so that small leftovers can't add up unnoticed from one
        // scene to the next.
        object before = Borrowed;
        foreach (var scene in GameData.All<ScenarioData>().ToArray())
        {
            double start = Engine.App.Clock.ScaledNow;
            var playing = Scenario.Start(scene);
            while (!playing.IsCompleted)
            {
                // Long enough to read it.
                App.Advance(2);
                App.Click(new Vector2(640, 600));
            }
            // IsCompleted is also true for a task that failed, so the end of the loop alone
            // doesn't prove success.
            App.Await(playing);
            Assert.True(Engine.App.Clock.ScaledNow - start < 40, scene.assetName);
            App.Advance(1.5f);
            Assert.Equal((scene.assetName, before), (scene.assetName, Borrowed));
        }
    }

    [Fact]
    public void ASceneCanBeSkippedAtAnyMoment()
    {
        object before = Borrowed;
        var scene = GameData.All<ScenarioData>().Single(scene => scene.assetName == "harbourWakesBegin");
        foreach (float moment in new[] { .1f, 1.5f, 4, 7 })
        {
            var playing = Scenario.Start(scene);
            App.Advance(moment);
            // A tutorial's lock lies over all, but lets this through.
            App.Click(App.Center(MainScreen.Instance!.Letterbox.SkipButton.Rect));
            App.Until(() => playing.IsCompleted, 3);
            App.Advance(1.5f);
            Assert.Equal(before, Borrowed);
        }
    }

    [Fact]
    public void WhoeverClosesTheGameInTheMiddleOfASceneFindsItAsItWas()
    {
        object before = Borrowed;
        Scenario.Start(GameData.All<ScenarioData>().Single(scene => scene.assetName == "harbourWakesBegin")).Forget();
        App.Advance(4);
        // Makes sure that the scene has changed something by now. Otherwise the comparison after
        // the restart would prove nothing.
        Assert.NotEqual(before, Borrowed);
        _game.RestartLater(Duration.Zero);
        Assert.Equal(before, Borrowed);
        Assert.Empty(Scenario.Active);
    }

    /// <summary>Somebody named a thing that isn't there.</summary>
    [Fact]
    public void ASceneThatFailsGivesTheGameBack()
    {
        object before = Borrowed;
        var ted = new SpawnCharacterStepData { fileId = (FileId)1, character = new() { value = GlobalConfigs.Instance.characters.ted, name = "ted" }, positions = [new(-1, 0, 9)] };
        var walk = new MoveCameraStepData { fileId = (FileId)2, positions = new() { positions = [new(-3, 0, 8)] }, parents = [ted] };
        var words = new ShowSceneMessageStepData { fileId = (FileId)3, character = new() { useSaved = true, name = "ted" }, message = GlobalKeys.Yes, parents = [walk] };
        // No step saves an object as "nobody", so this one fails. It waits for the camera step, so
        // that by then the scene has a character and a moved camera to give back.
        var wrong = new PlayAnimationStepData { fileId = (FileId)4, savedObject = new() { name = "nobody" }, animName = "wave", parents = [walk] };
        var scene = new ScenarioData { letterbox = true, elements = [ted, walk, words, wrong] };
        scene.Init();

        var playing = Scenario.Start(scene);
        // The logged error comes out of the frames that Until runs and breaks off the wait, so the
        // next line waits again for the scene to end.
        Assert.Throws<LoggedErrorException>(() => App.Until(() => playing.IsCompleted));
        App.Until(() => playing.IsCompleted);
        App.Advance(1.5f);
        Assert.Equal(before, Borrowed);
    }

    static float Round(float value) => MathF.Round(value, 2);

    /// <summary>Those with a name whom the player sees.</summary>
    static IEnumerable<string> People(WorldController world) =>
        from person in world.CurrentScene!.Object.AllBelow<CharacterBehaviour>().ToArray()
        where person.View.Alive() is { Object.IsLive: true }
        select person.data.assetName;
}
