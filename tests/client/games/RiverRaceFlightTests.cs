using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Flies river races with real clicks and keys: to the finish, into obstacles, and with interruptions.</summary>
public sealed class RiverRaceFlightTests : RiverRaceEventTests
{
    [Fact]
    public void FirstRaceIsFlownToTheFinish()
    {
        // The first key press starts the race. The next one must move the plane immediately.
        var race = OpenRace();
        App.Press(Key.Up);
        Assert.True(race.IsFlying);
        float height = race.Game.Plane.CoursePosition.Y;
        App.Press(Key.Up);
        Assert.True(race.Game.Plane.CoursePosition.Y > height);

        new RacePilot(App, race).Fly();
        LeaveWinScreen();
        Assert.True(Event.Progress!.Score > 0);
        Assert.Equal(1, Event.Progress.CurrentLevelIndex);
        Assert.Equal(Lives, Event.Life.amount);
    }

    /// <summary>Continuing is free after the first crash, and costs diamonds after the next one. The obstacles in front of the plane disappear.</summary>
    [Fact]
    public void RaceContinuesAfterCrashesUntilThePlayerLeavesIt()
    {
        WinRace(score: 20);
        GiveDiamonds(-Inventory.InstanceReadonly.cash);
        App.Until(() => !Top.Locked && !TutorialSystem.active);
        App.Await(ScreenController.Instance.CloseAllScreens());

        var race = OpenRace();
        App.Click(App.Center(race.Rect));
        ContinueAfterCrash(race, WaitForCrash());
        var crash = WaitForCrash();
        GiveDiamonds(50);
        ContinueAfterCrash(race, crash);
        Assert.Equal(50 - Data.redeemData[0].cost, Inventory.InstanceReadonly.cash);
        Assert.Equal(2, race.Game.RaceData.boughtLives);

        // Escape opens the question whether to leave. Pressed again, it closes the question, and the race waits for the player.
        App.Press(Key.Escape);
        App.Until(() => Top is LeaveLevelPopup { Locked: false });
        App.Press(Key.Escape);
        App.Until(() => race.IsWaiting);

        // Without points, the player could leave with one click.
        race.Game.RaceData.score = 10;
        LeaveRaceWithPoints(race);
        Assert.Equal(20, Event.Progress!.Score);
        Assert.Equal(Lives - 1, Event.Life.amount);
        Assert.Equal(0, Event.Progress.StreakCount);
    }

    [Fact]
    public void ClickOnTheIslandOpensTheEvent()
    {
        GameScenePlayerCity.Get()!.GetSlot<EventIslandEntityBehaviour>()!.Tap();
        App.Advance(2);
        Assert.IsType<MinigamesMainScreen>(Top);
    }

    [Fact]
    public void FarmIsSilentDuringARaceAndHeardAfterIt()
    {
        var farm = SoundConfig.C.mixer.GetMixer(SoundConfig.Mixer.MixerType.Default);
        var race = OpenRace();
        App.Advance(3);
        Assert.InRange(farm.Decibels, float.MinValue, -80);
        race.CompleteLevel(score: 10);
        LeaveWinScreen();
        App.Advance(3);
        Assert.Equal(0, farm.Decibels);
    }

    [Fact]
    public void RaceWaitsForThePlayerAfterAVideo()
    {
        var race = OpenRaceOn("hundredTurns", seed: 7);
        App.Click(App.Center(race.Rect));
        var crash = WaitForCrash();
        // Continuing is free after the first crash, so the popup offers no video.
        Assert.False(crash.ShowAdvButton.Object.Active);
        ContinueAfterCrash(race, crash);
        AssertNoObstacleIsInSight(race.Game);

        Game.WatchVideo(WaitForCrash().ShowAdvButton.Rect);
        App.Until(() => race.IsWaiting);
        App.Click(App.Center(race.Rect));
        Assert.True(race.IsFlying);
        Assert.Equal(1, Event.Progress!.GetAdsRedeemIndex());
    }

    /// <summary>The race stands still while the window doesn't respond. After the window was minimised, the race waits for the player.</summary>
    [Fact]
    public void RaceWaitsWhileThePlayerCantSteer()
    {
        var race = OpenRace();
        App.Press(Key.Down);
        App.Advance(1);
        float before = race.Game.Plane.CoursePosition.X;
        App.Stall(() => App.Advance(2));
        Assert.InRange(race.Game.Plane.CoursePosition.X - before, 0, AirPlaneMiniGame.Space);

        App.Minimise();
        App.Restore();
        Assert.True(race.IsWaiting);
        before = race.Game.Plane.CoursePosition.X;
        App.Advance(3);
        Assert.Equal(before, race.Game.Plane.CoursePosition.X);
        App.Press(Key.Down);
        Assert.True(race.IsFlying);
    }

    void GiveDiamonds(int amount) => App.Await(new ChangeInventory { stacks = [ItemStack.Cash(amount)] }.WaitForServerApprove());

    /// <summary>Waits until the plane hits an obstacle, because the player doesn't steer. A popup then offers to continue the race.</summary>
    FailLevelPopup WaitForCrash()
    {
        App.Until(() => Top is FailLevelPopup { Locked: false }, 60);
        App.Advance(.5f);
        return (FailLevelPopup)Top;
    }

    void ContinueAfterCrash(PlaneMiniGameScreen race, FailLevelPopup crash)
    {
        App.Click(crash.BuyButton.Rect);
        App.Until(() => race.IsFlying);
    }

    /// <summary>Checks that all obstacles in sight are disappearing. Leaves out the last row, because it may have appeared only now.</summary>
    static void AssertNoObstacleIsInSight(AirPlaneMiniGame game)
    {
        float end = game.Plane.CoursePosition.X + game.Course.ViewDistance - AirPlaneMiniGame.Space;
        Assert.DoesNotContain(game.Lines.SelectMany(line => line.CellViews), view =>
            view is { Data.CellType: RunnerCellConfig.LevelCellType.Barrier, IsLeaving: false } && view.CoursePosition.X < end);
    }

    /// <summary>Clicks the close button, and confirms that the points of the race are lost.</summary>
    void LeaveRaceWithPoints(PlaneMiniGameScreen race)
    {
        App.Click(race.CloseButton.Rect);
        var leave = WaitFor<LeaveLevelPopup>().LeaveButton;
        // The first click shows what the player would lose. A second click right after it is ignored.
        App.Click(leave.Rect);
        App.Click(leave.Rect);
        App.Advance(.5f);
        Assert.IsType<LeaveLevelPopup>(Top);
        App.Click(leave.Rect);
        App.Until(() => Top is MinigamesMainScreen);
    }
}
