namespace Corvane.Client.Tests;

/// <summary>Tests how the player unlocks the districts of the town, one after another.</summary>
public sealed class DistrictTests : TownGameTests
{
    static CityDistrictBehaviour HarbourSteps => City.GetDistrict(1)!;
    static CityDistrictBehaviour WeaversRow => City.GetDistrict(2)!;
    static CityDistrictBehaviour StarHill => City.GetDistrict(3)!;

    /// <summary>A house in the harbour district.</summary>
    static CityBuildingBehaviour House => City.GetSlot<CityBuildingBehaviour>("ericHouse");

    [Fact]
    public void UnlockedDistrictRevealsTheSignOfTheNextOne()
    {
        GetRich(level: 30, people: 500);
        Assert.NotNull(HarbourSteps.Tooltip);
        Assert.Null(WeaversRow.Tooltip);
        Assert.False(House.Interactable);

        ClickHouse();
        var price = HarbourSteps.Data.cost;
        StartedGame.Exchange(() =>
        {
            App.Click(((UnlockDistrictScreen)Top).OpenButton.Rect);
            Game.SkipScene();
        }, price, reward: []);
        Assert.True(HarbourSteps.Unlocked);
        Assert.Null(HarbourSteps.Tooltip.Alive());
        Assert.True(WeaversRow.Tooltip?.Shown);
        Assert.Null(StarHill.Tooltip);

        Assert.True(House.CanBuildNow);
        ClickHouse();
        Assert.IsType<CityBuildingScreen>(Top);
    }

    /// <summary>A click on any lot in a locked district opens the screen of the district. The port is such a lot.</summary>
    [Fact]
    public void ScreenOfADistrictLeavesItsLotsAsTheyWere()
    {
        GetRich(level: 30, people: 500);
        int parts = House.Object.Children.Count;
        TapAndWait(City.GetSlot<PortEntityBehaviour>()!);
        Assert.Same(HarbourSteps, ((UnlockDistrictScreen)Top).District);
        // The screen shows a picture of the house. To create it, the game has built the house for a moment, and must have removed it again.
        Assert.Equal(parts, House.Object.Children.Count);
        Assert.True(House.View!.Object.Active);
    }

    void ClickHouse()
    {
        var world = WorldController.Instance!;
        world.CameraController.SetCameraPosition(House.Object.WorldPosition);
        App.Frames(2);
        App.Click(world.WorldToScreenPos(House.Object.WorldPosition));
        App.Advance(1);
    }
}
