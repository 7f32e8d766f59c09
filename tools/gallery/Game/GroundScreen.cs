namespace Corvane.Gallery;

/// <summary>An empty screen below all others, in place of the game's main screen. <see cref="ScreenController.CloseAllScreens"/> leaves it open.</summary>
public sealed class GroundScreen : UIScreen, IScreenSetup, IUpdate
{
    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    public Task Setup() => Task.CompletedTask;

    public void Update() => BackButtonBehaviour.CheckInput();
}
