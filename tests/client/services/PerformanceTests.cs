namespace Corvane.Client.Tests;

public sealed class PerformanceTests
{
    [Fact]
    public void TrackerSummarizesItsLatestValues()
    {
        var tracker = new ValueTracker(60, 0);
        for (int value = 60; value >= -9; value--)
            tracker.Track(value);
        // The tracker keeps 60 values, so the last ten have replaced the first ten.
        Assert.Equal((-9, 50, 20, 20), tracker.Calculate());
        tracker.Track(100);
        Assert.Equal((20, 100, 22, 20), tracker.Calculate());
    }
}
