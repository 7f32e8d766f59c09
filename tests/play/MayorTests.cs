/*
 * Drives one game session through a whole town: it upgrades the first house with the speedup
 * button, unlocks three districts in turn, and upgrades the last house by letting time pass
 * instead. The functions given to the window run inside the game's process. Each stage continues
 * from the state that the previous one left, so their order matters.
 */
using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: builds houses, and unlocks all districts of the town.</summary>
public sealed class MayorTests
{
    [Fact]
    public void PlayerBuildsHousesAndUnlocksAllDistricts()
    {
        using var farm = new PlayedFarm("town");
        var game = farm.Window;
        farm.ComeBack(0, "mayor.json");

        game.Ask(() => Farm.LookAt(Farm.FirstHouse));
        game.Click(() => Farm.FirstHouse);
        game.Find(() => Farm.MainButton);
        farm.Look("plan");
        game.Click(() => Farm.MainButton);
        game.WaitUntil(() => Farm.FirstHouse.upgradeInProgress && Farm.IsQuiet);
        farm.Look("site");
        game.Click(() => Farm.FirstHouse);
        game.Click(() => Farm.SpeedupButton);
        game.WaitUntil(() => Farm.FirstHouse.CanFinishBuild);
        farm.Look("finished");
        // The speedup only makes CanFinishBuild true. It takes this further click on the house
        // before isBuilt can be awaited.
        game.Click(() => Farm.FirstHouse);
        game.WaitUntil(() => Farm.FirstHouse.isBuilt && !Farm.FirstHouse.UpgradeFinishInProgress && Farm.IsQuiet);
        farm.Look("house");

        // Runs for 1, 2 and 3. The check at the end compares lastDistrict with this number, so
        // each pass must unlock exactly one district.
        for (int districts = 1; districts < 4; districts++)
        {
            game.Ask(() => Farm.LookAt(Farm.NextDistrict!));
            farm.Look("ribbon");
            game.Click(() => Farm.Scissors);
            game.Click(() => Farm.MainButton);
            game.WaitUntil(() => Farm.IsStageOpen);
            farm.Look("scene");
            game.Do("key", "Escape");
            game.WaitUntil(() => Farm.IsQuiet);
            farm.Look("open");
            Assert.Equal($"{districts}", game.Ask(() => PlayerCity.InstanceReadonly.lastDistrict));
        }

        game.Ask(() => Farm.LookAt(Farm.LastHouse));
        game.Click(() => Farm.LastHouse);
        game.Click(() => Farm.MainButton);
        game.WaitUntil(() => Farm.LastHouse.upgradeInProgress && Farm.IsQuiet);
        // Converts 13 hours to minutes, which gives 13 * 60 = 780.
        farm.ComeBack(13 * GameTime.HOUR / GameTime.MINUTE);
        game.Ask(() => Farm.LookAt(Farm.LastHouse));
        game.Click(() => Farm.LastHouse);
        game.WaitUntil(() => Farm.LastHouse.ui.GetEntityTooltip<BuildEntityTooltip>() == null && !Farm.LastHouse.UpgradeFinishInProgress && Farm.IsQuiet);
        farm.Look("last-house");
    }
}
