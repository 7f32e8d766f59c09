namespace Corvane.Bake.Tests;

public sealed class ProgressTests
{
    /// <summary>Half of the work is cached. A quarter of the rest has taken about a minute, so the remainder needs about three more minutes.</summary>
    [Fact]
    public void BuildProgressIncludesTheRemainingTime()
    {
        using var progress = new Progress(_ => { });
        Assert.Null(progress.Describe(TimeSpan.Zero));
        progress.Expect(8);
        progress.Expect(-4);
        progress.Finish(1);
        Assert.EndsWith("25 %, about 3 minutes left", progress.Describe(TimeSpan.FromSeconds(64)));
        progress.Finish(3);
        Assert.Null(progress.Describe(TimeSpan.FromMinutes(4)));
    }
}
