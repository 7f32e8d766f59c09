namespace Corvane.Gallery;

/// <summary>Lies below all others, as the counters do in the game: the lowest screen never closes.</summary>
public sealed class GroundScreen : UIScreen, IScreenSetup, IUpdate
{
    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    public Task Setup() => Task.CompletedTask;

    public void Update() => BackButtonBehaviour.CheckInput();
}
