/*
 * Tests the ids of event leaderboards and the time span in which an event runs.
 */
using Corvane.Contracts;

namespace Corvane.Tests;

public class TimedEventTests
{
    /// <summary>
    /// Ids are split from the right, so the event's own name may contain underscores, as in "a_b".
    /// </summary>
    [Theory]
    [InlineData("ev7_lb2_3", "ev7", "lb2", 3u)]
    [InlineData("a_b_c_5", "a_b", "c", 5u)]
    public void LeaderboardIdConsistsOfEventBoardAndTier(string id, string instance, string board, uint tier)
    {
        Assert.Equal((instance, board, tier), TLELeaderboardExtensions.ParseId(id));
        Assert.Equal(id, TLELeaderboardExtensions.CreateNewId(instance, board, tier));
    }

    /// <summary>
    /// In "ev_lb_x" both cuts succeed before the tier fails to parse, so only "ev" is left; "lb_3"
    /// fails at the second cut.
    /// </summary>
    [Theory]
    [InlineData("lb_3", "lb")]
    [InlineData("ev_lb_x", "ev")]
    [InlineData("nothing", "nothing")]
    public void ErrorAboutALeaderboardIdNamesTheUnreadPart(string id, string left) =>
        Assert.Equal(left, Assert.Throws<TLELeaderboardException>(() => TLELeaderboardExtensions.ParseId(id)).TLELeaderboardId);

    [Fact]
    public void EventRunsFromItsStartUntilJustBeforeItsEnd()
    {
        var start = new DateTime(2024, 3, 15, 0, 0, 0, DateTimeKind.Utc);
        var properties = new TLEInstanceProperties { StartTime = start, Duration = TimeSpan.FromHours(1) };
        Assert.True(properties.IsTLERunning(start) && !properties.IsTLECompleted(start));
        // The end itself no longer belongs to the event: at that moment it is completed.
        Assert.True(!properties.IsTLERunning(properties.GetEndTime()) && properties.IsTLECompleted(properties.GetEndTime()));
        // ToLocalTime marks the time as local even in a UTC time zone, so this doesn't depend on
        // the machine's settings.
        Assert.Throws<ArgumentOutOfRangeException>(() => properties.IsTLEStarted(start.ToLocalTime()));
    }
}
