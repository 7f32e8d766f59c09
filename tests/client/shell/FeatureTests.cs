namespace Corvane.Client.Tests;

/// <summary>Checks the order of automatic screens, tutorials and login steps, because each feature knows only its own positions in that order.</summary>
public sealed class FeatureTests
{
    [Fact]
    public void AutomaticScreensOpenInThisOrder() => Assert.Equal(
        [
            "100 Store", "110 Accounts", "200 Farm", "300 Season", "390 Trade", "400 Shell", "500 Shell", "550 PlaneRunner", "600 Promotions", "700 Season",
            "750 Rating", "800 Promotions", "900 FarmDog", "1000 Tales", "1100 Story", "1200 Story", "1300 Expeditions"
        ],
        List<AutoScreen>());

    [Fact]
    public void TutorialsStartInThisOrder() => Assert.Equal(
        [
            "100 Story", "200 Story", "300 Story", "400 Story", "450 Story", "500 Story", "600 Story", "650 Blast", "700 Story", "800 Story", "900 Story",
            "950 Tales", "1000 Promotions", "1100 Expeditions"
        ],
        List<AutoTutorial>());

    [Fact]
    public void LoginStepsRunInThisOrder() => Assert.Equal(
        ["100 Store", "200 Videos", "210 Videos", "600 Story", "700 Promotions", "800 Expeditions", "2000 Cheats", "2010 Cheats"],
        List<LoginStep>());

    /// <summary>Numbers set the order of tutorials, buttons and the like. If two were equal, the names of their features would decide the order.</summary>
    [Fact]
    public void PartsOfOneTypeHaveDifferentNumbers() => Features.Check();

    static IEnumerable<string> List<T>() where T : IOrderedPart =>
        from type in typeof(Feature).Assembly.GetTypes()
        where type.IsSubclassOf(typeof(Feature))
        from part in ((Feature)Activator.CreateInstance(type)!).Parts.OfType<T>()
        orderby part.Order
        select $"{part.Order} {type.Name.Replace(nameof(Feature), "")}";
}
