namespace Corvane.Gallery;

/// <summary>An empty screen below all others. <see cref="ScreenController"/> never closes its lowest screen, which is the main screen in the game.</summary>
public sealed class GroundScreen : UIScreen, IScreenSetup, IUpdate
{
    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    public Task Setup() => Task.CompletedTask;

    public void Update() => BackButtonBehaviour.CheckInput();
}
