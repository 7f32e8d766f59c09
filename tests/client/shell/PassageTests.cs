using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Between one screen and the next the main screen lies open for a moment. A hand that clicks on must change nothing there.</summary>
public sealed class PassageTests() : GameTests(new(frameTime: .1f))
{
    /// <summary>The boat that goes upriver lies under "Looks".</summary>
    [Theory]
    [InlineData(0f), InlineData(.1f)]
    public void ADoubleClickOnLooksLeavesThePlayerInThePort(float pause)
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 16, people: 300, build: city => city.lastDistrict = 3);
        App.Until(() => SeasonPass.InstanceReadonly.IsActive);
        WorldController.Instance!.Home!.PlayerCity.GetSlot<PortEntityBehaviour>()!.Tap();
        App.Until(() => Top is CargoportScreen { active: true });
        App.Advance(1);
        var looks = App.Center(Top.Object.GetBelow<SkinButton>()!.Rect);
        App.Click(looks);
        App.Advance(pause);
        App.Click(looks);
        App.Advance(2);
        Assert.IsType<SkinScreen>(Top);
    }

    [Fact]
    public void ARestartOnTheWayLeavesNothingLocked()
    {
        ScreenController.Instance.LeaveFor(async () => await WorldController.Instance!.CameraController.MoveCameraTo(new(-9, 0, 9))).Forget();
        App.Frames(3);
        Assert.True(ScreenController.Instance.Locked);
        App.Await(Initialization.RestartGame());
        App.Advance(1);
        App.Click(MainScreen.Instance!.ShopButton.Rect);
        App.Until(() => Top is ShopScreen);
    }
}
