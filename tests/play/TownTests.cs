using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: builds houses, and unlocks all districts of the town.</summary>
public sealed class TownTests : IDisposable
{
    /// <summary>The number of districts that are locked at the beginning of the game.</summary>
    const int LockedDistricts = 3;

    readonly PlayedFarm _farm = new("town");

    PlayedWindow Game => _farm.Window;

    [Fact]
    public void PlayerBuildsHousesAndUnlocksAllDistricts()
    {
        // The player is at level 30 and has everything that houses and districts need, but has built nothing in the town yet.
        _farm.RestartLater(minutes: 0, "town.json");
        BuildFirstHouse();
        for (int district = 1; district <= LockedDistricts; district++)
        {
            UnlockNextDistrict();
            Assert.Equal(district, Game.AskNumber(() => PlayerCity.InstanceReadonly.lastDistrict));
        }
        BuildLastHouse();
    }

    public void Dispose() => _farm.Dispose();

    /// <summary>Builds a house without waiting, because the player pays for the remaining time.</summary>
    void BuildFirstHouse()
    {
        Game.Run(() => Farm.LookAt(Town.FirstHouse));
        Game.Click(() => Town.FirstHouse);
        Game.Find(() => Screens.MainButton);
        _farm.TakePicture("plan");
        Game.Click(() => Screens.MainButton);
        Game.WaitUntil(() => Town.FirstHouse.upgradeInProgress && Screens.IsIdle);
        _farm.TakePicture("site");
        Game.Click(() => Town.FirstHouse);
        Game.Click(() => Farm.SpeedupButton);
        Game.WaitUntil(() => Town.FirstHouse.CanFinishBuild);
        _farm.TakePicture("finished");
        Game.Click(() => Town.FirstHouse);
        Game.WaitUntil(() => Town.FirstHouse.isBuilt && !Town.FirstHouse.UpgradeFinishInProgress && Screens.IsIdle);
        _farm.TakePicture("house");
    }

    void UnlockNextDistrict()
    {
        Game.Run(() => Farm.LookAt(Town.NextDistrict!));
        _farm.TakePicture("ribbon");
        Game.Click(() => Town.DistrictSign);
        Game.Click(() => Screens.MainButton);
        Game.WaitUntil(() => Screens.IsScenarioReady);
        _farm.TakePicture("scene");
        SkipScenario();
        _farm.TakePicture("open");
    }

    void SkipScenario()
    {
        Game.PressKey("Escape");
        Game.WaitUntil(() => Screens.IsIdle);
    }

    /// <summary>Builds a house that is completed while the game is closed.</summary>
    void BuildLastHouse()
    {
        Game.Run(() => Farm.LookAt(Town.LastHouse));
        Game.Click(() => Town.LastHouse);
        Game.Click(() => Screens.MainButton);
        Game.WaitUntil(() => Town.LastHouse.upgradeInProgress && Screens.IsIdle);
        // The house takes twelve hours.
        _farm.RestartLater(minutes: 13 * 60);
        Game.Run(() => Farm.LookAt(Town.LastHouse));
        Game.Click(() => Town.LastHouse);
        Game.WaitUntil(() => Town.LastHouse.ui.GetEntityTooltip<BuildEntityTooltip>() == null && !Town.LastHouse.UpgradeFinishInProgress && Screens.IsIdle);
        _farm.TakePicture("last-house");
    }
}
