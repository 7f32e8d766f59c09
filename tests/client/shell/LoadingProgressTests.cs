namespace Corvane.Client.Tests;

/// <summary>Tests how <see cref="LoadingProgress"/> combines the progress of several loading steps.</summary>
public sealed class LoadingProgressTests
{
    /// <summary>The step lasts from 10% to 32% of the whole progress, so half of the step corresponds to 21%.</summary>
    /// <param name="stepProgress">The progress within the step. It isn't always valid: 0 of 0 bytes, for example, is <see cref="float.NaN"/>.</param>
    /// <param name="expected">The whole progress.</param>
    [Theory]
    [InlineData(.5f, .21f)]
    [InlineData(1, .32f)]
    [InlineData(7, .32f)]
    [InlineData(float.NaN, .1f)]
    public void ProgressOfAStepIsScaledToItsShare(float stepProgress, float expected)
    {
        var progress = new LoadingProgress(.1f);
        progress.SetProgress(.32f, "Sounds", new LoadingProgress(stepProgress));
        Assert.Equal(expected, progress.progress, 5);

        // A step that doesn't report its own progress counts as complete from its start.
        progress.SetProgress(.46f, "Models", child: null);
        Assert.Equal((.46f, "Models"), (progress.progress, progress.tag));
    }

    [Fact]
    public void NestedStepHasTheNamesOfBoth()
    {
        var progress = new LoadingProgress(0);
        progress.SetProgress(.5f, "Town", out var town);
        Assert.Equal("Town", progress.tag);
        town.SetProgress(.5f, "Streets", child: null);
        Assert.Equal((.25f, "Town.Streets"), (progress.progress, progress.tag));
    }
}
