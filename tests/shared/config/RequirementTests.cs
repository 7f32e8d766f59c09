/*
 * Checks the conditions that the game sets for a player, most of them at level 5. A factory method
 * such as Requirement.Level compares with the current player at once and returns null if the
 * condition is met. A requirement converts to bool, where true means that something is still
 * missing, so Assert.False stands for a met condition. The plus operator joins the missing ones
 * into a chain that can be enumerated.
 */
using Corvane.Modules;

namespace Corvane.Tests;

public sealed class RequirementTests : IDisposable
{
    readonly TestPlayer _player = new(level: 5);

    public void Dispose() => _player.Dispose();

    [Fact]
    public void RequirementsThatAreMetAreNull()
    {
        // Adding met requirements must give null and not an empty chain, because callers take null
        // as permission.
        Assert.Null(Requirement.Level(5, CompareType.GreaterOrEqual) + Requirement.Population(0) + Requirement.None);
        Assert.False(Requirement.Level(4, CompareType.GreaterOrEqual));
    }

    [Fact]
    public void CombinedRequirementsListMissingOnesInOrderAndCanBeCheckedAgain()
    {
        var missing = Requirement.Level(6, CompareType.GreaterOrEqual) + Requirement.Population(100) + Requirement.Limit;

        // The level is 5, so 6 is missing. The order of the sum is kept.
        Assert.Equal([Requirement.Type.Level, Requirement.Type.Population, Requirement.Type.Limit], missing!.Select(requirement => requirement.type));
        Assert.Equal(100, missing!.GetRequirementByType(Requirement.Type.Population)!.value);
        Assert.Null(missing.GetRequirementByType(Requirement.Type.Tale));

        _player.Module<Inventory>().level = 6;
        // Check compares again with the player's present state and, like the conversion to bool,
        // returns true while the condition is missing. The chain itself keeps the entry.
        Assert.False(missing.GetRequirementByType(Requirement.Type.Level)!.Check());
    }

    /// <summary>
    /// The last column is true if the condition is not met. At level 5, Less 6 is met, but Less 5
    /// isn't, as the limit itself is excluded.
    /// </summary>
    [Theory]
    [InlineData(CompareType.GreaterOrEqual, 5, false)]
    [InlineData(CompareType.GreaterOrEqual, 6, true)]
    [InlineData(CompareType.Less, 6, false)]
    [InlineData(CompareType.Less, 5, true)]
    [InlineData(CompareType.Equal, 5, false)]
    [InlineData(CompareType.Equal, 4, true)]
    [InlineData(CompareType.Less, 0, false)] // Level 0 means that nothing is required.
    public void LevelRequirementUsesItsComparison(CompareType compare, int level, bool missing) =>
        Assert.Equal(missing, (bool)Requirement.Level(level, compare));

    [Theory]
    [InlineData(1, 3, false)]
    [InlineData(3, 3, false)]
    [InlineData(4, 9, true)]
    [InlineData(1, 2, true)]
    public void BarnLevelsInRequirementsCountFromOne(int from, int to, bool missing)
    {
        // The stored level counts from 0, so 2 is the third level for a requirement. The range 3
        // to 3 is met, as both ends are included, while 1 to 2 and 4 to 9 are missed.
        _player.Module<Inventory>().storageLevel = 2;
        Assert.Equal(missing, (bool)Requirement.StorageLevel(new(from, to)));
    }

    [Fact]
    public void DateRequirementIsAStartOrADeadline()
    {
        // The flag makes the date a deadline. A start is met once it has passed, a deadline as
        // long as it lies ahead.
        var (past, future) = (_player.time - Duration.Hours(1), _player.time + Duration.Hours(1));
        Assert.Equal(
            [false, true, true, false],
            new[] { (past, false), (future, false), (past, true), (future, true) }.Select(date => (bool)Requirement.Date(date.Item1, date.Item2)));
    }

    [Fact]
    public void PlaneRaceRequirementIsSetWhenItsConditionHolds()
    {
        StageRequirementInfo moreThanTwo = new() { type = StageRequirementInfo.CompareType.More, stage = 2 };
        // The opposite of the other requirements: stage 3 is more than 2, and the result is set
        // because the comparison holds.
        Assert.True(Requirement.MiniGameRunnerStage(3, moreThanTwo));
        Assert.False(Requirement.MiniGameRunnerStage(2, moreThanTwo));
    }

    [Fact]
    public void LevelOrTutorialRequirementIsMetByTheLevelAlone()
    {
        Assert.False(Requirement.LevelOrTutorial(5, TutorialId.FirstStartField));
        Assert.True(Requirement.LevelOrTutorial(6, TutorialId.FirstStartField));
        // A part that demands nothing drops out: with level 0 the tutorial remains, and without a
        // tutorial the level does.
        Assert.Equal(Requirement.Type.Tutorial, Requirement.LevelOrTutorial(0, TutorialId.FirstStartField)!.type);
        Assert.Equal(Requirement.Type.Level, Requirement.LevelOrTutorial(6, TutorialId.None)!.type);
    }

    [Fact]
    public void ItemRequirementDemandsOrForbidsAnItem()
    {
        var (owned, missing) = (ItemStack.Item(ContentFiles.Get<ItemData>("wheat"), 1), ItemStack.Item(ContentFiles.Get<ItemData>("bread"), 1));
        // The inventory is emptied first, so that wheat is certainly owned and bread certainly
        // missing. The flag then demands the item if true and forbids it if false.
        _player.Module<Inventory>().items.Clear();
        _player.AddItem("wheat", 2);
        Assert.Equal(
            [false, true, true, false],
            new[] { (owned, true), (missing, true), (owned, false), (missing, false) }.Select(wish => (bool)Requirement.HaveItem(wish.Item1, wish.Item2)));
    }

    [Fact]
    public void UnbuiltCityBuildingIsMissingItsLevel()
    {
        var market = MarketData.Instance.needCitySlot;
        // The result may also contain other conditions, such as the lot's district, so the test
        // looks for one type among them.
        Assert.Contains(Requirement.CityBuildingUnlockedAndBuilt(market)!, requirement => requirement.type == Requirement.Type.CityBuildingLevel);
        // A lot that doesn't exist demands nothing.
        Assert.Null(Requirement.CityBuildingLevel((SceneId)(-999), 1));
    }
}
