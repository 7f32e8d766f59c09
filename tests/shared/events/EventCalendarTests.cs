using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Follows the schedule of all events for eight weeks, with players of different levels. After that, it repeats with another dig.</summary>
public class EventCalendarTests
{
    static readonly EventData[] Events = [.. ContentFiles.Set.Items.OfType<EventData>().Where(data => data.Enabled)];

    /// <summary>An event may be announced only after the previous one has ended.</summary>
    /// <param name="level">The player's level.</param>
    /// <param name="duringEvents">The level that the player reaches during each event.</param>
    /// <param name="sixth">The event of the sixth week, which depends on the player's level.</param>
    [Theory]
    [InlineData(10, 10, "catDig"), InlineData(15, 16, "catDig"), InlineData(16, 16, "riverReturns")]
    public void PlayersGetOneEventEachWeekFromLevelTenOn(int level, int duringEvents, string sixth)
    {
        // If several events could start at the same time, their order mustn't matter.
        foreach (var events in new[] { Events, [.. Events.Reverse()] })
        {
            var weeks = Follow(events, level, duringEvents);
            Assert.All(weeks, week => Assert.Single(week));
            Assert.Equal([sixth], weeks[5]);
        }
    }

    /// <summary>Starts each event as soon as possible.</summary>
    /// <returns>The names of the events that ran in each week.</returns>
    static HashSet<string>[] Follow(EventData[] events, int level, int duringEvents)
    {
        using var player = new TestPlayer(level);
        var running = player.Module<Promotions>().progress;
        // The expedition event begins on the Tuesday of the sixth week.
        var monday = GameData.All<ExpeditionEventData>().Single().NearestSchedule.startTime - Duration.Days(1);
        player.AdvanceTime(monday + Duration.Days(3 * 7) - Timestamp.Now);
        HashSet<string>[] weeks = [.. Enumerable.Range(0, 8).Select(_ => new HashSet<string>())];
        for (int hour = 0; hour < weeks.Length * 7 * 24; hour++)
        {
            foreach (var (data, progress) in running.ToArray())
                if (progress is ITimedPromoProgress { EndTime.Passed: true })
                    running.Remove(data);
            player.Module<Inventory>().level = running.Count > 0 ? duringEvents : level;
            foreach (var data in events)
                if (!running.ContainsKey(data) && !data.GetRequirement(data.NearestSchedule.id))
                    running[data] = PromoProgress.Create(data);
            Assert.True(running.Count <= 1, string.Join(" and ", running.Keys.Select(data => data.name)));
            foreach (var (data, progress) in running)
                if (progress is ITimedPromoProgress { StartTime.Passed: true })
                    weeks[hour / (7 * 24)].Add(data.name);
            player.AdvanceTime(Duration.Hours(1));
        }
        return weeks;
    }
}
