namespace Corvane.Client.Tests;

public sealed class BuildingMotionTests
{
    /// <summary>The barn's screen hides the world while the door is still open. When the player closes the screen, the door must be closed.</summary>
    [Fact]
    public void DoorClosesWhileTheWorldIsHidden()
    {
        using var game = new StartedGame(draws: true);
        var barn = WorldController.Instance!.Home!.PlayerCity.GetSlot<Town.BarnEntityBehaviour>()!;
        WorldController.Instance!.CameraController.SetCameraPosition(barn.Object.WorldPosition);
        game.App.Frames(3);
        var parts = barn.View!.Model.AllBelow<MeshRenderer>().ToArray();
        Quaternion[] Turns() => [.. parts.Select(part => part.Object.Rotation)];
        var closed = Turns();

        barn.Tap();
        game.App.Until(() => !Cameras.Instance!.IsWorldVisible);
        Assert.NotEqual(closed, Turns());
        game.App.Advance(3);
        ScreenController.Instance.Peek()!.Close();
        game.App.Advance(1);
        Assert.Equal(closed, Turns());
    }
}
