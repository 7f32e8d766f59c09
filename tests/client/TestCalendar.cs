namespace Corvane.Client.Tests;

/// <summary>The device's clock in tests. Every test run starts at noon of the same day, in the middle of a season, so that no event ends by chance.</summary>
/// <param name="ahead">The difference between this clock and the real one.</param>
sealed class TestCalendar(TimeSpan ahead) : TimeProvider
{
    /// <summary>The time from now to the day on which tests start. Negative if that day has passed.</summary>
    public static readonly TimeSpan ToFirstDay = new DateTimeOffset(2026, 12, 23, 12, 0, 0, TimeSpan.Zero) - System.GetUtcNow();

    public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + ahead;
}
