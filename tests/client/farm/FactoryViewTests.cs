using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Tests how a factory on the farm shows that it is working, and that a product is ready.</summary>
public sealed class FactoryViewTests : FactoryGameTests
{
    [Fact]
    public void DoorOfABusyFactoryIsSometimesOpen()
    {
        StartWithBakery();
        Assert.Equal(0, CountOpenDoors(visits: 10));
        Bake(1);
        Assert.InRange(CountOpenDoors(visits: 40), 1, 39);
    }

    [Fact]
    public void FinishedBreadAppearsOnTheShelfOfTheOpenPanelAndAboveTheBakery()
    {
        StartWithBakery();
        Bake(1);
        App.Advance(1);
        Assert.DoesNotContain(Panel.Shelf, product => product.IsReady);
        Assert.Null(Bakery.ui.GetEntityTooltip<Pin>());
        Game.Pass(Duration.Minutes(4));
        App.Advance(2);
        Assert.Contains(Panel.Shelf, product => product.IsReady);
        Assert.Equal("bread", Bakery.ui.GetEntityTooltip<Pin>()?.Icon);
    }

    /// <summary>Moves the camera away from the bakery and back several times, and returns how often the bakery's door was open afterwards.</summary>
    int CountOpenDoors(int visits)
    {
        var camera = WorldController.Instance!.CameraController;
        var (position, door) = (Bakery.Object.WorldPosition, Bakery.View!.FindPart("door")!);
        int open = 0;
        for (int i = 0; i < visits; i++)
        {
            camera.SetCameraPosition(position + new Vector3(40, 0, 0));
            App.Frames(2);
            camera.SetCameraPosition(position);
            App.Advance(.3f);
            if (door.Rotation != Quaternion.Identity)
                open++;
        }
        return open;
    }
}
