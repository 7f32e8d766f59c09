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

        game.Ask(() => Farm.LookAt(Farm.FirstHouse));
        game.Click(() => Farm.FirstHouse);
        game.Find(() => Farm.MainButton);
        farm.TakePicture("plan");
        game.Click(() => Farm.MainButton);
        game.WaitUntil(() => Farm.FirstHouse.upgradeInProgress && Farm.IsIdle);
        farm.TakePicture("site");
        game.Click(() => Farm.FirstHouse);
        game.Click(() => Farm.SpeedupButton);
        game.WaitUntil(() => Farm.FirstHouse.CanFinishBuild);
        farm.TakePicture("finished");
        game.Click(() => Farm.FirstHouse);
        game.WaitUntil(() => Farm.FirstHouse.isBuilt && !Farm.FirstHouse.UpgradeFinishInProgress && Farm.IsIdle);
        farm.TakePicture("house");

        for (int districts = 1; districts < 4; districts++)
        {
            game.Ask(() => Farm.LookAt(Farm.NextDistrict!));
            farm.TakePicture("ribbon");
            game.Click(() => Farm.DistrictSign);
            game.Click(() => Farm.MainButton);
            game.WaitUntil(() => Farm.IsScenarioReady);
            farm.TakePicture("scene");
            game.Do("key", "Escape");
            game.WaitUntil(() => Farm.IsIdle);
            farm.TakePicture("open");
            Assert.Equal($"{districts}", game.Ask(() => PlayerCity.InstanceReadonly.lastDistrict));
        }

        game.Ask(() => Farm.LookAt(Farm.LastHouse));
        game.Click(() => Farm.LastHouse);
        game.Click(() => Farm.MainButton);
        game.WaitUntil(() => Farm.LastHouse.upgradeInProgress && Farm.IsIdle);
        farm.RestartLater(13 * GameTime.HOUR / GameTime.MINUTE);
        game.Ask(() => Farm.LookAt(Farm.LastHouse));
        game.Click(() => Farm.LastHouse);
        game.WaitUntil(() => Farm.LastHouse.ui.GetEntityTooltip<BuildEntityTooltip>() == null && !Farm.LastHouse.UpgradeFinishInProgress && Farm.IsIdle);
        farm.TakePicture("last-house");
    }
}
