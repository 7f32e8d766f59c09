using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests clicks while the game goes from one screen to another. The main screen is visible for a moment, but must ignore them.</summary>
public sealed class ScreenTransitionTests() : GameTests(new(frameTime: .1f))
{
    /// <summary>The port's button for skins covers the boat that leads to the expedition. The second click must not hit the boat.</summary>
    [Theory]
    [InlineData(0f), InlineData(.1f)]
    public void DoubleClickOnTheSkinButtonOpensOnlyTheSkins(float pause)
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

    /// <summary>The player presses a building, and releases the mouse button while the game is going to another screen.</summary>
    [Fact]
    public void PressThatEndsDuringATransitionOpensNothing()
    {
        var world = WorldController.Instance!;
        App.Press(world.WorldToScreenPos(world.Home!.PlayerCity.GetSlot<OrderboardEntityBehaviour>()!.Object.WorldPosition + new Vector3(0, .3f, 0)));
        var transition = ScreenController.LeaveFor(async () => await 1f);
        App.Advance(.2f);
        App.Release();
        App.Await(transition);
        App.Advance(1);
        Assert.IsType<MainScreen>(Top);
    }

    [Fact]
    public void ClickWhileTheCameraMovesToADistrictOpensNothing()
    {
        var camera = WorldController.Instance!.CameraController;
        WorldController.Instance.Home!.PlayerCity.GetDistrict(3)!.Tap();
        App.Until(() => Top is UnlockDistrictScreen { active: true });
        App.Advance(1);
        App.Click(((UnlockDistrictScreen)Top).ShowButton.Rect);
        App.Until(() => camera.IsMoving);
        App.Click(App.Center(MainScreen.Instance!.ShopButton.Rect));
        App.Until(() => !camera.IsMoving);
        App.Advance(1);
        Assert.IsType<MainScreen>(Top);
    }

    [Fact]
    public void RestartDuringATransitionLeavesNothingLocked()
    {
        ScreenController.LeaveFor(async () => await WorldController.Instance!.CameraController.MoveCameraTo(new(-9, 0, 9))).Forget();
        App.Frames(3);
        Assert.True(ScreenController.Instance.Locked);
        App.Await(Initialization.RestartGame());
        App.Advance(1);
        App.Click(MainScreen.Instance!.ShopButton.Rect);
        App.Until(() => Top is ShopScreen);
    }
}
