using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>The current state of everything that scenarios change and must restore, such as the camera, the light and the visible characters.</summary>
sealed record SceneSnapshot
{
    /// <summary>The names of all characters that the player sees.</summary>
    public static IEnumerable<string> VisiblePeople =>
        from person in World.CurrentScene!.Object.AllBelow<CharacterBehaviour>().ToArray()
        where person.View.Alive() is { Object.IsLive: true }
        select person.data.assetName;

    public float CameraX { get; } = Round(World.CameraController.Focus.X);
    public float CameraY { get; } = Round(World.CameraController.Focus.Y);
    public float CameraSize { get; } = Round(World.CameraController.Size);
    public Color SunColor { get; } = Engine.App.Graphics.Sun.Color;
    public Color SkyColor { get; } = Engine.App.Graphics.Sun.Sky;
    public Color GroundColor { get; } = Engine.App.Graphics.Sun.Ground;
    public IPointerGate? PointerGate { get; } = Engine.App.Pointers.Gate;
    public bool IsTutorialActive { get; } = TutorialSystem.active;
    public string? MainScreenState { get; } = MainScreen.Instance!.state;
    public bool IsWorldLocked { get; } = World.Locked;
    public bool AreScreensLocked { get; } = ScreenController.Instance.Locked;
    public string People { get; } = string.Join(", ", VisiblePeople.Order());

    static WorldController World => WorldController.Instance!;

    /// <summary>Waits until it is bright again after a scenario, and checks that everything is as it was when this snapshot was taken.</summary>
    /// <param name="app">The running app.</param>
    /// <param name="scenario">The name of the scenario for the failure message, or null.</param>
    public void AssertRestored(TestApp app, string? scenario = null)
    {
        app.Advance(1.5f);
        Assert.Equal((scenario, this), (scenario, new SceneSnapshot()));
    }

    static float Round(float value) => MathF.Round(value, 2);
}
