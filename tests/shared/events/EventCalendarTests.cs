using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Follows the game's events for eight weeks, with players of different levels. Then the same events come again, with another dig.</summary>
public class EventCalendarTests
{
    const int Weeks = 8, HoursPerWeek = 7 * 24;

    static readonly EventData[] Events = [.. ContentFiles.Set.Items.OfType<EventData>().Where(data => data.Enabled)];

    /// <summary>An event may be announced only after the previous one has ended.</summary>
    /// <param name="level">The player's level between events.</param>
    /// <param name="levelDuringEvents">The level that the player reaches during each event.</param>
    /// <param name="sixthEvent">The event of the sixth week, which depends on the level at its start.</param>
    [Theory]
    [InlineData(10, 10, "catDig")]
    [InlineData(15, 16, "catDig")]
    [InlineData(16, 16, "riverReturns")]
    public void PlayersGetOneEventEachWeekFromLevelTenOn(int level, int levelDuringEvents, string sixthEvent)
    {
        // If several events could start at the same time, their order mustn't matter.
        foreach (var events in new[] { Events, [.. Events.Reverse()] })
        {
            var weeks = TakePart(events, level, levelDuringEvents);
            Assert.All(weeks, week => Assert.Single(week));
            Assert.Equal([sixthEvent], weeks[5]);
        }
    }

    /// <summary>Starts each event as soon as possible, and checks that there is never more than one.</summary>
    /// <returns>The names of the events that ran in each week.</returns>
    static HashSet<string>[] TakePart(EventData[] events, int level, int levelDuringEvents)
    {
        using var player = new TestPlayer(level);
        player.AdvanceTime(FindNextFirstWeek() - Timestamp.Now);
        var running = player.Module<Promotions>().progress;
        HashSet<string>[] weeks = [.. Enumerable.Range(0, Weeks).Select(_ => new HashSet<string>())];
        for (int hour = 0; hour < Weeks * HoursPerWeek; hour++)
        {
            EndEvents(running);
            player.Module<Inventory>().level = running.Count > 0 ? levelDuringEvents : level;
            StartEvents(running, events);
            Assert.True(running.Count <= 1, string.Join(" and ", running.Keys.Select(data => data.name)));
            foreach (var (data, progress) in running)
                if (progress is ITimedPromoProgress { StartTime.Passed: true })
                    weeks[hour / HoursPerWeek].Add(data.name);
            player.AdvanceTime(Duration.Hours(1));
        }
        return weeks;
    }

    /// <summary>Returns the Monday on which the eight weeks begin again.</summary>
    static Timestamp FindNextFirstWeek()
    {
        // The expedition begins on the Tuesday of the sixth week. Three weeks later, the first week follows.
        var sixthMonday = GameData.All<ExpeditionEventData>().Single().NearestSchedule.startTime - Duration.Days(1);
        return sixthMonday + Duration.Days(3 * 7);
    }

    static void EndEvents(ItemCollection<PromoData, PromoProgress> running)
    {
        foreach (var (data, progress) in running.ToArray())
            if (progress is ITimedPromoProgress { EndTime.Passed: true })
                running.Remove(data);
    }

    static void StartEvents(ItemCollection<PromoData, PromoProgress> running, EventData[] events)
    {
        foreach (var data in events)
            if (!running.ContainsKey(data) && CanStart(data))
                running[data] = PromoProgress.Create(data);
    }

    static bool CanStart(EventData data) => data.GetRequirement(data.NearestSchedule.id) == null;
}
