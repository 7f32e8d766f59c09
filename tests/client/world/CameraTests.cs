namespace Corvane.Client.Tests;

/// <summary>Tests the camera of the world. <see cref="ZoomTests"/> covers its zoom.</summary>
public sealed class CameraTests : GameTests
{
    static WorldController World => WorldController.Instance!;
    static WorldCameraController Camera => World.CameraController;

    /// <summary>A second movement of the camera interrupts the first one. Code that waits for the first one must still continue.</summary>
    [Fact]
    public void WaitForTheCameraEndsWhenAnotherMovementStarts()
    {
        var first = LookAt(new(2, 2), new(20, 2));
        App.Frames();
        var second = LookAt(new Vector2(8, 8));
        App.Advance(3);
        Assert.Equal((true, true), (first.IsCompleted, second.IsCompleted));

        var third = LookAt(new Vector2(2, 2));
        App.Frames();
        Camera.StartCameraFollow(World.Home!.PlayerMap.PlayerEntities.First().Object);
        Assert.True(third.IsCompleted);
        Camera.StopControl();

        static async Task LookAt(params Vector2[] cells)
        {
            foreach (var cell in cells)
                await Camera.MoveCameraTo(FieldSpace.ToWorld(cell));
        }
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(2560, 720)]
    [InlineData(720, 1280)]
    public void NoWindowShowsWhatIsBeyondTheLand(int width, int height)
    {
        App.Resize(width, height);
        Camera.SetCameraSize(float.MaxValue);
        var land = LandData.Instance.VisibleArea.ToFloatRect();
        foreach (var corner in GetCorners(land))
        {
            Camera.SetCameraPosition(FieldSpace.ToWorld(corner));
            Assert.All(GetCorners(new(0, 0, width, height)), point => Assert.True(land.Contains(World.ScreenToFieldPos(point))));
        }

        static Vector2[] GetCorners(RectF area) => [area.Min, area.Max, new(area.X, area.Top), new(area.Right, area.Y)];
    }

    [Fact]
    public void CameraReturnsFromBeyondACorner()
    {
        var corner = LandData.Instance.viewArea.ToFloatRect().Min;
        Camera.SetCameraPosition(FieldSpace.ToWorld(corner));
        // Drags the land to the right and down, which moves the camera beyond the corner.
        App.Drag(6, new(300, 500), new(900, 500), new(900, 150));
        Assert.True(Camera.Focus.X < corner.X - .2f || Camera.Focus.Y < corner.Y - .2f, $"The camera doesn't move beyond the corner {corner}: {Camera.Focus}.");
        App.Advance(2);
        Assert.True(Camera.Focus.X > corner.X - .1f && Camera.Focus.Y > corner.Y - .1f, $"The camera doesn't return to the corner {corner}: {Camera.Focus}.");
    }

    [Fact]
    public void AFingerMovesTheLandAndSowsTheFields()
    {
        var before = Camera.WorldFocus;
        for (int x = 640; x >= 440; x -= 20)
            App.Touch(1, new(x, 360));
        Assert.True(Vector3.Distance(before, Camera.WorldFocus) > 1);
        App.Lift(1);
        App.Advance(2);

        FarmEntityBehaviour[] fields = [.. World.Home!.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>()];
        Camera.SetCameraPosition(fields[0].Object.WorldPosition);
        App.Frames();
        Touch(fields[0]);
        App.Lift(1);
        App.Advance(1.5f);
        Assert.IsType<FarmScreen>(Top);
        // While the panel with the seeds is open, a finger doesn't move the land, but sows the fields that it touches.
        foreach (var field in fields)
            Touch(field);
        App.Lift(1);
        Assert.All(fields, field => Assert.False(field.Recipes!.IsEmpty));

        void Touch(EntityBehaviour field) => App.Touch(1, World.WorldToScreenPos(field.Object.WorldPosition));
    }

    /// <summary>The player presses the world while a panel is still closing. The drag must move the camera nevertheless.</summary>
    [Fact]
    public void CameraCanBeDraggedRightAfterAPanelHasClosed()
    {
        World.Home!.PlayerMap.GetEntity(GlobalConfigs.Instance.entities.feedMill.itemId)!.Tap();
        WaitFor<ManufactureScreen>().Close();
        App.Frames();
        App.Press(new Vector2(900, 400));
        App.Advance(.3f);
        var before = Camera.WorldFocus;
        for (int x = 870; x >= 600; x -= 30)
        {
            App.MoveTo(new(x, 400));
            App.Frames();
        }
        App.Release();
        Assert.True(Vector3.Distance(before, Camera.WorldFocus) > 3);
    }

    [Fact]
    public void FailedPhotoLeavesTheWorldUnchanged()
    {
        var cameras = Cameras.Instance!;
        cameras.SetWorldVisible(false);
        bool isChanged = false;
        Assert.Throws<IOException>(() => cameras.Capture(() => throw new IOException(), Change));
        Assert.Equal((false, false), (isChanged, cameras.IsWorldVisible));

        // Changes the world for the photo, and returns the action that undoes this.
        Action Change()
        {
            isChanged = true;
            return () => isChanged = false;
        }
    }
}
