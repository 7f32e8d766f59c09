namespace Corvane.Client.Tests;

/// <summary>The device's clock in tests. Whenever they run, they begin at noon of the same day, in the middle of a season: some play on for days.</summary>
/// <param name="ahead">How far it is ahead of the real one.</param>
sealed class TestCalendar(TimeSpan ahead) : TimeProvider
{
    /// <summary>Brings the clock from now to the day on which tests begin.</summary>
    public static readonly TimeSpan ToFirstDay = new DateTimeOffset(2026, 12, 23, 12, 0, 0, TimeSpan.Zero) - System.GetUtcNow();

    public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + ahead;
}
