namespace Corvane.Client.Tests;

/// <summary>Tests that the game survives problems while the world's scene changes.</summary>
public sealed class SceneChangeTests : GameTests
{
    /// <summary>A view of the farm that isn't the initial one.</summary>
    static readonly (Vector3 Focus, float Size) View = (new(4, 0, -9), 4);

    static WorldController World => WorldController.Instance!;

    [Fact]
    public void FailedSceneChangeKeepsTheSceneAndTheCamera()
    {
        World.CameraController.SetCameraPosition(View.Focus);
        World.CameraController.SetCameraSize(View.Size);
        var before = World.Home;
        FailingFeature.Failure = new InvalidOperationException("Closed");
        var travel = World.ChangeScene(force: true);
        App.Until(() => travel.IsCompleted);
        Assert.Equal("Closed", travel.Exception?.InnerException?.Message);
        AssertHomeIsLoadedAgain(before);

        before = World.Home;
        App.Await(World.LoadScene());
        AssertHomeIsLoadedAgain(before);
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

    /// <summary>Checks that a new instance of the farm is shown, with the same view as before, and that the player can use it.</summary>
    void AssertHomeIsLoadedAgain(HomeScene? before)
    {
        App.Advance(1);
        Assert.NotSame(before, World.Home);
        Assert.Equal(View, (World.CameraController.WorldFocus, World.CameraController.Size));
        App.Click(MainScreen.Instance!.ShopButton.Rect);
        App.Until(() => Top is ShopScreen);
        App.Await(ScreenController.Instance.CloseAllScreens());
    }

    /// <summary>Makes the loading of the next scene fail if a test wants it to. The game finds this class automatically.</summary>
    sealed class FailingFeature : Feature
    {
        public static Exception? Failure;

        public override IEnumerable<IFeaturePart> Parts => [new SceneFactory(_ => Utils.Take(ref Failure) is { } failure ? throw failure : null)];
    }
}
