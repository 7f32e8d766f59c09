namespace Corvane.Client.Tests;

public sealed class BuildingSiteTests
{
    static readonly ConstructViewData[] Site =
    [
        new() { progress = .7f, view = Look("roof") },
        new() { progress = 0, view = Look("ground") },
        new() { progress = 1 / 3f, view = Look("walls") }
    ];

    /// <summary>A construction site's view changes several times. The returned time of the next change must be exact, since callers wait until then.</summary>
    [Theory]
    [InlineData(100), InlineData(7), InlineData(86400), InlineData(3)]
    public void ConstructionSiteReturnsWhenItsNextViewIsDue(int seconds)
    {
        var duration = Duration.Seconds(seconds);
        Assert.Null(BuildingConstructConfig.GetConstructView(Site, Timestamp.Null, duration, out var next));
        var begun = Timestamp.Now;
        List<string> seen = [];
        for (next = begun; next is { } moment;)
        {
            // Instead of waiting, the test moves the start of the construction into the past.
            var end = begun - (moment - begun) + duration;
            seen.Add(BuildingConstructConfig.GetConstructView(Site, end, duration, out next)!.guid);
            next += moment - begun;
        }
        Assert.Equal(["ground", "walls", "roof"], seen);
    }

    static AssetReferenceGameObject Look(string name) => new() { guid = name };
}
