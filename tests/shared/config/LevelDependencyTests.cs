/*
 * Checks how values that depend on a level are looked up, both as steps and with interpolation,
 * and how the same idea applies to upgrade steps and ship times. The tests build their tables in
 * code, so they don't depend on the game's content.
 */
namespace Corvane.Tests;

public class LevelDependencyTests
{
    /// <summary>
    /// Sorted by level, with gaps between the rows and a last value of 0, which shows that 0 counts
    /// as a value and not as a missing one.
    /// </summary>
    static readonly LevelDependencyItem[] Rows = [new() { level = 3, value = 10 }, new() { level = 5, value = 20 }, new() { level = 9, value = 0 }];

    /// <summary>
    /// For interpolation, the starting value lies at level 1. Level 2 is halfway from 4 to 10 and
    /// gives 7; level 8 is three quarters of the way from 20 to 0 and gives 5. After the last row,
    /// its value stays.
    /// </summary>
    [Theory]
    [InlineData(0, 4, 1)] // Levels below 1 get the starting value.
    [InlineData(1, 4, 4)]
    [InlineData(2, 4, 7)]
    [InlineData(3, 10, 10)]
    [InlineData(4, 10, 15)]
    [InlineData(5, 20, 20)]
    [InlineData(8, 20, 5)]
    [InlineData(9, 0, 0)]
    [InlineData(100, 0, 0)]
    public void ValuesStayUntilTheNextRowOrAreInterpolated(int level, float steps, float gliding)
    {
        Assert.Equal(steps, new LevelDependency { starting = 4, items = Rows }.GetAtLevel(level));
        if (level > 0)
            Assert.Equal(gliding, new LevelDependency { starting = 4, items = Rows, interpolate = true }.GetAtLevel(level));
    }

    [Fact]
    public void WithoutRowsTheStartingValueApplies()
    {
        // The rows may be left out or empty, and interpolation without a next row must still give
        // the starting value.
        Assert.Equal(4, new LevelDependency { starting = 4 }.GetAtLevel(7));
        Assert.Equal(new Range(1, 2), new RangeLevelDependency { starting = new(1, 2), items = [], interpolate = true }.GetAtLevel(7));
    }

    /// <summary>The factory's levels 1, 4 and 6 each unlock one step of the upgrade.</summary>
    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(1, 1, 4)]
    [InlineData(1, 5, 5)]
    [InlineData(2, 5, 6)]
    [InlineData(3, 2, 2)] // There is no fourth step.
    public void NextStepOfAnUpgradeIsUnlockedAtALevel(int steps, int level, int unlocked)
    {
        var upgrade = new RecipesUpgradeData
        {
            stepsByLevel = [new() { unlockLevel = 1, stepsCount = 1 }, new() { unlockLevel = 4, stepsCount = 2 }, new() { unlockLevel = 6, stepsCount = 3 }]
        };
        // The result is the higher of the current level and the level that unlocks the next step.
        // After 1 step, the second needs level 4: a factory at level 1 gets 4, one at level 5 gets
        // 5. Without a next step, the current level comes back.
        Assert.Equal(unlocked, upgrade.GetLevelForNextStep(steps, level));
    }

    [Fact]
    public void ShipTimesAreInterpolatedBetweenLevels()
    {
        CargoportTimeData[] rows =
        [
            new() { level = 2, minTime = Duration.Minutes(10), maxTime = Duration.Minutes(20) },
            new() { level = 4, minTime = Duration.Minutes(30), maxTime = Duration.Minutes(60) },
        ];
        // Level 3 is halfway between the rows, and both limits are interpolated separately: 10 and
        // 30 give 20, 20 and 60 give 40.
        var between = new CargoportConfig { RoundTime = rows }.GetRoundTime(3);
        Assert.Equal((Duration.Minutes(20), Duration.Minutes(40)), (between.minTime, between.maxTime));
    }
}
