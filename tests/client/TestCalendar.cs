namespace Corvane.Client.Tests;

/// <summary>The device's clock in tests. Whenever they run, they begin at noon of the same day, in the middle of a season: some play on for days.</summary>
sealed class TestCalendar : TimeProvider
{
    readonly TimeSpan _ahead = new DateTimeOffset(2026, 12, 23, 12, 0, 0, TimeSpan.Zero) - System.GetUtcNow();

    public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + _ahead;
}
