using Corvane.Events;
using Corvane.Services;

namespace Cheats;

/// <summary>A window that manages time-limited events (TLE) on the server: creates and deletes them, and changes players and scores.</summary>
/// <remarks>Each event has several leaderboards, because the number of players on each of them, its basket size, is limited.</remarks>
public sealed class TLECheatsScreen
{
    static readonly Duration EventDuration = Duration.Hours(5);

    /// <summary>All events by their IDs, in the server's order. The details of an event that was created here are null until the next update.</summary>
    readonly Corvane.OrderedDictionary<string, TLEEventInfo?> _eventsMap = [];

    /// <summary>The leaderboards that have been loaded, by their IDs. Those of deleted events stay here, but aren't shown any more.</summary>
    readonly Corvane.OrderedDictionary<string, Cheat.TLELeaderboard> _leaderboards = [];

    string? _playerId;
    int _score = 10, _randomPlayersCount = 15;

    /// <summary>The indices of the selected buttons. There may be fewer buttons now than when the developer selected them.</summary>
    int _selectedEvent, _selectedLeaderboard;

    public IReadOnlyList<string> eventsId => [.. _eventsMap.Keys];

    public Task Show()
    {
        _playerId = Profile.current?.id;
        DebugView.DrawWindow(Draw, size: new(.8f));
        return UpdateEvents();
    }

    /// <summary>Loads all events, and then the leaderboards on which the player is. Each of them appears as soon as it is loaded.</summary>
    public async Task UpdateEvents()
    {
        var found = await new Cheat.GetTLEEvents();
        SetEvents(found.events);
        foreach (var promo in PromoSystem.GetActivePromos(PromoLocationType.Home | PromoLocationType.Expedition).ToList())
        {
            if (promo.Progress is not TLEEventPromoProgress { Leaderboard: { } id })
                continue;
            var response = await new Cheat.GetLeaderboards { leaderboards = [id] };
            Store(response.leaderboards);
        }
    }

    public async Task AddRandomPlayers(string eventId, int count)
    {
        var response = await new Cheat.SetRandomPlayers { eventId = eventId, count = count };
        Store(response.leaderboards);
    }

    /// <returns>Always false, because only the player closes the window.</returns>
    bool Draw(DebugGui gui)
    {
        gui.Text("Events:");
        var ids = eventsId;
        _selectedEvent = Math.Clamp(_selectedEvent, 0, Math.Max(ids.Count - 1, 0));
        if (ids.Count > 0)
            gui.Choice("", ref _selectedEvent, [.. ids.Select(id => string.Concat(id.Take(18)))], columns: 6);
        string? selected = ids.ElementAtOrDefault(_selectedEvent);
        using (gui.Row())
        {
            if (gui.Button("Update Events"))
                UpdateEvents().Forget();
            if (gui.Button("Create Event"))
                CreateEvent().Forget();
            if (selected != null && gui.Button("Delete Event"))
                DeleteEvent(selected).Forget();
        }
        if (selected != null)
            DrawEvent(gui, selected);
        return false;
    }

    void DrawEvent(DebugGui gui, string id)
    {
        if (_eventsMap.GetValueOrDefault(id) is { } info)
            gui.Text($"{id}\nStart: {info.startTime.ToDateTime:g} GMT\nDuration: {info.duration}\nBasket Size: {info.basketSize}");
        using (gui.Row())
        {
            _randomPlayersCount = gui.IntField(_randomPlayersCount, maxWidth: 100);
            if (gui.Button("Add Random Players"))
                AddRandomPlayers(id, _randomPlayersCount).Forget();
        }
        string[] boards = [.. _leaderboards.Keys.Where(board => GetEventKey(board) == GetEventKey(id))];
        if (boards.Length == 0)
            return;
        // The buttons show the ends of the IDs, because all of these IDs begin with that of the event.
        gui.Choice("", ref _selectedLeaderboard, [.. boards.Select(board => string.Concat(board.TakeLast(8)))], columns: 8);
        DrawLeaderboard(gui, _leaderboards[boards[Math.Min(_selectedLeaderboard, boards.Length - 1)]]);
    }

    void DrawLeaderboard(DebugGui gui, Cheat.TLELeaderboard board)
    {
        using var scroll = gui.Scroll(0);
        if (board.players.Any(row => row.playerId == _playerId))
        {
            using var row = gui.Row();
            _score = gui.IntField(_score, maxWidth: 100);
            if (gui.Button("Set My Score"))
                SetMyScore(board.leaderboardId!).Forget();
        }
        foreach (var row in board.players.OrderBy(row => row.rank))
        {
            string mark = row.playerId == _playerId ? "==> " : "";
            gui.Text($"{mark}{row.rank}# {row.playerId}: score={row.score} nick={row.payload?.nickname} level={row.payload?.level}");
        }
    }

    async Task CreateEvent()
    {
        var created = await new Cheat.CreateTLE { startTime = Timestamp.Now, duration = EventDuration, basketSize = 30 };
        foreach (var info in created.events)
            _eventsMap.TryAdd(info.eventId!, null);
    }

    async Task DeleteEvent(string id)
    {
        var left = await new Cheat.DeleteTLE { eventId = id };
        SetEvents(left.events);
    }

    async Task SetMyScore(string leaderboard)
    {
        var changed = await new Cheat.SetPlayerScore { leaderboard = leaderboard, score = _score };
        Store([changed]);
    }

    void SetEvents(TLEEventInfo[] events)
    {
        _eventsMap.Clear();
        foreach (var info in events)
            _eventsMap[info.eventId!] = info;
    }

    void Store(Cheat.TLELeaderboard[] leaderboards)
    {
        foreach (var board in leaderboards)
            _leaderboards[board.leaderboardId!] = board;
    }

    /// <summary>Returns the ID of an event in a uniform format, because the server can write the same ID in several ways.</summary>
    /// <param name="id">The ID of the event or of one of its leaderboards.</param>
    static string GetEventKey(string id)
    {
        string eventId = id.Split('_')[0];
        return Guid.TryParse(eventId, out var guid) ? guid.ToString() : eventId;
    }
}
