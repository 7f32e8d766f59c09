using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: buys a piece of land, has it cleared, and uses it for a field and a road.</summary>
public sealed class LandTests
{
    [Fact]
    public void PlayerBuysClearsAndUsesNewLand()
    {
        using var farm = new PlayedFarm("land");
        var game = farm.Window;
        farm.RestartLater(4, "land.json");
        farm.TakePicture("closed");
        game.Drag((900, 560), (900, 550), (900, 370));

        game.Click(() => Farm.NewLand);
        game.Find(() => Screens.MainButton);
        farm.TakePicture("price");
        game.Click(() => Screens.MainButton);
        game.WaitUntil(() => Farm.NewLand.InProgress && Screens.IsIdle);
        game.Find(() => Farm.SpeedupButton);
        farm.TakePicture("clearing");
        game.Click(() => Farm.SpeedupButton);
        game.WaitUntil(() => Farm.NewLand.UnlockTimer.Passed);
        farm.TakePicture("cleared");
        game.Click(() => Farm.NewLand);
        game.WaitUntil(() => Farm.NewLand.Unlocked);
        farm.TakePicture("open");

        // After a long press on the field, the player can drag it to the new land.
        var (field, land) = (game.Find(() => Farm.NearestField), game.Find(() => Farm.NewLand));
        game.Control("mousemove", $"{field.X}", $"{field.Y}", "mousedown", "1");
        game.WaitUntil(() => MainScreen.Instance!.EditTool.Entity != null);
        game.Control("mousemove", $"{land.X}", $"{land.Y}", "sleep", "0.3", "mouseup", "1");
        farm.TakePicture("moves");
        game.Click(() => MainScreen.Instance!.EditTool.ApplyButton);
        game.WaitUntil(() => Farm.Fields.Any(field => Farm.NewLand.Contains(field.position)) && MainScreen.Instance!.EditTool.Entity == null);

        // The grass may be outside the window, so the camera moves there first.
        game.Run(() => Farm.LookAt(Farm.Grass!));
        game.Click(() => Farm.Grass);
        game.WaitUntil(() => Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.grass) > 0);
        farm.TakePicture("mown");
        game.Run(() => Farm.LookAt(Farm.NewLand));

        // Builds a brick road that is above the moved field in the window.
        game.Click(() => MainScreen.Instance!.RoadBuildingButton);
        game.Click(() => MainScreen.Instance!.EditRoadTool.KindTiles[1]);
        // The camera may have moved, so the test needs the land's current position in the window.
        land = game.Find(() => Farm.NewLand);
        var begin = (land.X, land.Y - 90);
        game.Click(begin);
        game.Drag(begin, (begin.X - 60, begin.Item2 - 40), (begin.X - 120, begin.Item2 - 70));
        farm.TakePicture("road");
        game.Click(() => MainScreen.Instance!.EditRoadTool.ApplyButton);
        game.WaitUntil(() => Farm.Bricks > 1 && MainScreen.Instance!.InState(MainScreen.StateType.Default));

        farm.RestartLater(1);
        farm.TakePicture("next-day");
        Assert.True(game.Is(() => Farm.Bricks > 1));
        Assert.True(game.Is(() => Farm.NewLand.Unlocked));
        Assert.True(game.Is(() => Farm.Fields.Any(field => Farm.NewLand.Contains(field.position))));
    }
}
