using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: builds houses, and unlocks all districts of the town.</summary>
public sealed class TownTests
{
    [Fact]
    public void PlayerBuildsHousesAndUnlocksAllDistricts()
    {
        using var farm = new PlayedFarm("town");
        var game = farm.Window;
        farm.RestartLater(0, "town.json");

        game.Run(() => Farm.LookAt(Town.FirstHouse));
        game.Click(() => Town.FirstHouse);
        game.Find(() => Screens.MainButton);
        farm.TakePicture("plan");
        game.Click(() => Screens.MainButton);
        game.WaitUntil(() => Town.FirstHouse.upgradeInProgress && Screens.IsIdle);
        farm.TakePicture("site");
        game.Click(() => Town.FirstHouse);
        game.Click(() => Farm.SpeedupButton);
        game.WaitUntil(() => Town.FirstHouse.CanFinishBuild);
        farm.TakePicture("finished");
        game.Click(() => Town.FirstHouse);
        game.WaitUntil(() => Town.FirstHouse.isBuilt && !Town.FirstHouse.UpgradeFinishInProgress && Screens.IsIdle);
        farm.TakePicture("house");

        for (int districts = 1; districts < 4; districts++)
        {
            game.Run(() => Farm.LookAt(Town.NextDistrict!));
            farm.TakePicture("ribbon");
            game.Click(() => Town.DistrictSign);
            game.Click(() => Screens.MainButton);
            game.WaitUntil(() => Screens.IsScenarioReady);
            farm.TakePicture("scene");
            game.Control("key", "Escape");
            game.WaitUntil(() => Screens.IsIdle);
            farm.TakePicture("open");
            Assert.Equal($"{districts}", game.Ask(() => PlayerCity.InstanceReadonly.lastDistrict));
        }

        game.Run(() => Farm.LookAt(Town.LastHouse));
        game.Click(() => Town.LastHouse);
        game.Click(() => Screens.MainButton);
        game.WaitUntil(() => Town.LastHouse.upgradeInProgress && Screens.IsIdle);
        farm.RestartLater(13 * GameTime.HOUR / GameTime.MINUTE);
        game.Run(() => Farm.LookAt(Town.LastHouse));
        game.Click(() => Town.LastHouse);
        game.WaitUntil(() => Town.LastHouse.ui.GetEntityTooltip<BuildEntityTooltip>() == null && !Town.LastHouse.UpgradeFinishInProgress && Screens.IsIdle);
        farm.TakePicture("last-house");
    }
}
