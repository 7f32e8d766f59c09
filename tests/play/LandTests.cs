using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: buys a piece of land, has it cleared, and uses it for a field and a road.</summary>
public sealed class LandTests : IDisposable
{
    readonly PlayedFarm _farm = new("land");

    PlayedWindow Game => _farm.Window;

    [Fact]
    public void PlayerBuysClearsAndUsesNewLand()
    {
        // The player is at level 4 and can pay for the first piece of land. After 4 minutes, grass has grown.
        _farm.RestartLater(minutes: 4, "land.json");
        _farm.TakePicture("closed");
        _farm.DragLand(from: (900, 560), down: -180);
        BuyLand();
        SpeedUpClearing();
        MoveFieldToNewLand();
        MowGrass();
        BuildBrickRoad();

        _farm.RestartLater(minutes: 1);
        _farm.TakePicture("restarted");
        Assert.True(Game.Is(() => Farm.Bricks > 1));
        Assert.True(Game.Is(() => Farm.NewLand.Unlocked));
        Assert.True(Game.Is(() => Farm.HasFieldOnNewLand));
    }

    public void Dispose() => _farm.Dispose();

    void BuyLand()
    {
        Game.Click(() => Farm.NewLand);
        Game.Find(() => Screens.MainButton);
        _farm.TakePicture("price");
        Game.Click(() => Screens.MainButton);
        Game.WaitUntil(() => Farm.NewLand.InProgress && Screens.IsIdle);
    }

    void SpeedUpClearing()
    {
        Game.Find(() => Farm.SpeedupButton);
        _farm.TakePicture("clearing");
        Game.Click(() => Farm.SpeedupButton);
        Game.WaitUntil(() => Farm.NewLand.UnlockTimer.Passed);
        _farm.TakePicture("cleared");
        Game.Click(() => Farm.NewLand);
        Game.WaitUntil(() => Farm.NewLand.Unlocked);
        _farm.TakePicture("open");
    }

    void MoveFieldToNewLand()
    {
        _farm.MoveObject(from: Game.Find(() => Farm.NearestField), to: Game.Find(() => Farm.NewLand));
        _farm.TakePicture("moves");
        Game.Click(() => MainScreen.Instance!.EditTool.ApplyButton);
        Game.WaitUntil(() => Farm.HasFieldOnNewLand && MainScreen.Instance!.EditTool.Entity == null);
    }

    void MowGrass()
    {
        // The grass may be outside the window, so the camera moves there first.
        Game.Run(() => Farm.LookAt(Farm.Grass!));
        Game.Click(() => Farm.Grass);
        Game.WaitUntil(() => Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.grass) > 0);
        _farm.TakePicture("mown");
    }

    /// <summary>Builds a road on the new land, above the moved field in the window.</summary>
    void BuildBrickRoad()
    {
        Game.Run(() => Farm.LookAt(Farm.NewLand));
        Game.Click(() => MainScreen.Instance!.RoadBuildingButton);
        Game.Click(() => Farm.BrickRoadTile);
        var (x, y) = Game.Find(() => Farm.NewLand);
        // The road goes up to the left, along the cells of the farm.
        (int, int) begin = (x, y - 90), middle = (x - 60, y - 130), end = (x - 120, y - 160);
        Game.Click(begin);
        Game.Drag(begin, middle, end);
        _farm.TakePicture("road");
        Game.Click(() => MainScreen.Instance!.EditRoadTool.ApplyButton);
        Game.WaitUntil(() => Farm.Bricks > 1 && MainScreen.Instance!.InState(MainScreen.StateType.Default));
    }
}
