using Corvane.Events;
using Corvane.Services;

namespace Cheats;

/// <summary>Loads and changes the time-limited events (TLE) on the server. A <see cref="TLEWindow"/> shows what it has loaded.</summary>
/// <remarks>Each event has several leaderboards, because the number of players on each of them, its basket size, is limited.</remarks>
public sealed class TLECheatsScreen
{
    static readonly Duration EventDuration = Duration.Hours(5);

    /// <summary>All events by their IDs, in the server's order. The details of an event that was created here are null until the next update.</summary>
    readonly Corvane.OrderedDictionary<string, TLEEventInfo?> _eventsMap = [];

    /// <summary>The leaderboards that have been loaded, by their IDs. Those of deleted events stay here.</summary>
    readonly Corvane.OrderedDictionary<string, Cheat.TLELeaderboard> _leaderboards = [];

    public IReadOnlyList<string> eventsId => [.. _eventsMap.Keys];

    public TLEEventInfo? GetDetails(string eventId) => _eventsMap.GetValueOrDefault(eventId);

    public Cheat.TLELeaderboard[] GetLeaderboards(string eventId) =>
        [.. _leaderboards.Where(board => GetEventKey(board.Key) == GetEventKey(eventId)).Select(board => board.Value)];

    public Task Show()
    {
        DebugView.DrawWindow(new TLEWindow(this).Draw, size: new(.8f));
        return UpdateEvents();
    }

    /// <summary>Loads all events, and then the player's leaderboards in active promotions. Each appears as soon as it is loaded.</summary>
    public async Task UpdateEvents()
    {
        await LoadEvents(new Cheat.GetTLEEvents());
        foreach (var promo in PromoSystem.GetActivePromos(PromoLocationType.Home | PromoLocationType.Expedition).ToList())
            if (promo.Progress is TLEEventPromoProgress { Leaderboard: { } id })
                await LoadLeaderboards(new Cheat.GetLeaderboards { leaderboards = [id] });
    }

    public async Task CreateEvent()
    {
        var created = await new Cheat.CreateTLE { startTime = Timestamp.Now, duration = EventDuration, basketSize = 30 };
        foreach (var info in created.events)
            _eventsMap.TryAdd(info.eventId!, null);
    }

    public Task DeleteEvent(string id) => LoadEvents(new Cheat.DeleteTLE { eventId = id });

    public Task AddRandomPlayers(string eventId, int count) => LoadLeaderboards(new Cheat.SetRandomPlayers { eventId = eventId, count = count });

    public async Task SetMyScore(string leaderboard, int score) =>
        _leaderboards[leaderboard] = await new Cheat.SetPlayerScore { leaderboard = leaderboard, score = score };

    async Task LoadEvents(RequestBase<Cheat.TLEEventsList> request)
    {
        var response = await request;
        _eventsMap.Clear();
        foreach (var info in response.events)
            _eventsMap[info.eventId!] = info;
    }

    async Task LoadLeaderboards(RequestBase<Cheat.TLELeaderboards> request)
    {
        var response = await request;
        foreach (var board in response.leaderboards)
            _leaderboards[board.leaderboardId!] = board;
    }

    /// <summary>Returns an event's ID in one format, as the server can write it in several. Also accepts a leaderboard's ID (EVENT_BOARD_TIER).</summary>
    static string GetEventKey(string id)
    {
        string eventId = id.Split('_')[0];
        return Guid.TryParse(eventId, out var guid) ? guid.ToString() : eventId;
    }
}
