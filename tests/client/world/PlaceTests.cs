namespace Corvane.Client.Tests;

/// <summary>Tests how the player leaves the farm for another scene, and comes back.</summary>
public sealed class PlaceTests : GameTests
{
    static WorldController World => WorldController.Instance!;

    /// <summary>The names of all buttons on the main screen.</summary>
    static string[] Buttons =>
        [.. MainScreen.Instance!.Object.AllBelow<Button>().ToArray().Select(button => $"{button.Object.Parent!.Name}/{button.Object.Name}")];

    [Fact]
    public void MainScreenIsUnchangedAfterAVisitToAnotherScene()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 20);
        WaitForTheFarm();
        var before = Buttons;
        Assert.Contains("SeasonPassButton/Panel", before);
        // Every return could add or lose a button, so the player leaves twice.
        for (int visit = 0; visit < 2; visit++)
        {
            App.Await(World.LoadScene(sceneName: Clearing.Name));
            App.Advance(2);
            Assert.IsType<Clearing>(World.CurrentScene);
            Assert.False(MainScreen.Instance!.ShopButton.Object.IsLive);
            App.Press(Key.Escape);
            App.Until(() => World.IsAtHome && !LoadingScreen.Instance.Object.Active);
            WaitForTheFarm();
            Assert.Equal(before, Buttons);
        }
        App.Click(MainScreen.Instance!.ShopButton.Rect);
        App.Until(() => Top is ShopScreen);
    }

    /// <summary>Waits until no more screens open automatically, and the buttons of the main screen have appeared.</summary>
    void WaitForTheFarm()
    {
        App.Until(() => Top is MainScreen && !AutoScreenSystem.InProgress);
        App.Advance(1);
    }

    /// <summary>An empty scene. Its sizes don't matter.</summary>
    sealed class Clearing : GameScene
    {
        public const string Name = "Clearing";

        public override RectF viewArea => new(0, 0, 10, 10);

        public override RectF VisibleArea => new(-10, -10, 30, 30);

        public override WorldCameraSettings cameraSettings => new(3, 6, 5);

        public override MainScreen.StateType DefaultMainScreenState => MainScreen.StateType.Expedition;

        protected override void AddWorldComponents() { }
    }

    /// <summary>Adds the scene to the game, which finds this class automatically.</summary>
    sealed class ClearingFeature : Feature
    {
        public override IEnumerable<IFeaturePart> Parts => [new SceneFactory(name => name == Clearing.Name ? new Clearing() : null)];
    }
}
