namespace Corvane.Client.Tests;

/// <summary>Tests that the game survives problems while the world's scene changes.</summary>
public sealed class SceneChangeTests : GameTests
{
    /// <summary>The view that the player has chosen. At the start of the game, the camera shows another place with another zoom.</summary>
    static readonly Vector3 Focus = new(4, 0, -9);
    const float CameraSize = 4;

    static WorldController World => WorldController.Instance!;

    /// <summary>The player was on the farm, so the game loads it again.</summary>
    [Fact]
    public void FailedSceneChangeReturnsToTheFarmWithTheSameView()
    {
        World.CameraController.SetCameraPosition(Focus);
        World.CameraController.SetCameraSize(CameraSize);
        AssertReloadsFarm(() =>
        {
            FailingFeature.Failure = new InvalidOperationException("Closed");
            var travel = World.ChangeScene(force: true);
            App.Until(() => travel.IsCompleted);
            Assert.Equal("Closed", travel.Exception?.InnerException?.Message);
        });
        // After the failure, scenes can still be loaded.
        AssertReloadsFarm(() => App.Await(World.LoadScene()));
    }

    /// <summary>The signs above buildings are updated when the inventory changes. That can happen in the frame in which the player leaves the scene.</summary>
    [Fact]
    public void SignsCanChangeWhileTheirSceneIsUnloaded()
    {
        var unloading = World.UnloadCurrentScene();
        new ChangeInventory { stacks = [ItemStack.Money(1)] }.Run();
        App.Await(unloading);
        App.Await(World.LoadScene());
    }

    /// <summary>Checks that an action loads the farm again and keeps the chosen view, and that the player can use the farm afterwards.</summary>
    void AssertReloadsFarm(Action action)
    {
        var farm = World.Home;
        action();
        App.Advance(1);
        Assert.NotSame(farm, World.Home);
        Assert.Equal(Focus, World.CameraController.WorldFocus);
        Assert.Equal(CameraSize, World.CameraController.Size);

        App.Click(MainScreen.Instance!.ShopButton.Rect);
        App.Until(() => Top is ShopScreen);
        App.Await(ScreenController.Instance.CloseAllScreens());
    }

    /// <summary>Makes the loading of the next scene fail if a test wants it to. The game finds this class automatically.</summary>
    sealed class FailingFeature : Feature
    {
        /// <summary>The exception that the next scene throws, or null. It is thrown only once.</summary>
        public static Exception? Failure { get; set; }

        public override IEnumerable<IFeaturePart> Parts => [new SceneFactory(_ => FailOnce())];

        /// <summary>Throws and clears the <see cref="Failure"/>. Without one, returns null, so that the game creates the scene as usual.</summary>
        static GameScene? FailOnce()
        {
            if (Failure is not { } failure)
                return null;
            Failure = null;
            throw failure;
        }
    }
}
