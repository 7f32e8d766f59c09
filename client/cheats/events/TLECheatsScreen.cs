using Corvane;
using Corvane.Events;
using Corvane.Services;

namespace Cheats;

/// <summary>A window that manages time-limited events (TLE) on the server: creates and deletes them, and changes players and scores.</summary>
/// <remarks>Each event has several leaderboards, because the number of players on each of them, its basket size, is limited.</remarks>
public sealed class TLECheatsScreen
{
    /// <summary>The number of characters of an ID that the buttons show.</summary>
    const int EventIdLength = 18, LeaderboardIdLength = 8;

    const int BasketSize = 30;

    static readonly Duration EventDuration = Duration.Hours(5);

    /// <summary>The IDs of all events.</summary>
    readonly List<string> _eventsId = [];

    /// <summary>The events by their IDs. Doesn't contain events that were created since the last update.</summary>
    readonly Dictionary<string, TLEEventInfo> _eventsMap = [];

    /// <summary>The leaderboards that have been loaded, by the ID of the event.</summary>
    readonly Dictionary<string, List<Cheat.TLELeaderboard>> _leaderboards = [];

    string? _playerId;
    int _selectedEvent, _selectedLeaderboard, _score = 10, _randomPlayersCount = 15;

    public IReadOnlyList<string> Events => _eventsId;

    public Task Show()
    {
        _playerId = Profile.current?.id;
        DebugView.DrawWindow(Draw, new(.8f));
        return UpdateEvents();
    }

    /// <summary>Loads all events, and the leaderboards on which the player is.</summary>
    public async Task UpdateEvents()
    {
        var found = await new Cheat.GetTLEEvents();
        SetEvents(found.events);
        foreach (var promo in PromoSystem.GetActivePromos(PromoLocationType.Home | PromoLocationType.Expedition).ToList())
        {
            if (promo.Progress is not TLEEventPromoProgress { Leaderboard: { } id })
                continue;
            var response = await new Cheat.GetLeaderboards { leaderboards = [id] };
            Merge(GetEventId(id), response.leaderboards);
        }
    }

    public async Task AddRandomPlayers(string eventId, int count)
    {
        var response = await new Cheat.SetRandomPlayers { eventId = eventId, count = count };
        Merge(eventId, response.leaderboards);
    }

    bool Draw(DebugGui gui)
    {
        _selectedEvent = Math.Clamp(_selectedEvent, 0, Math.Max(_eventsId.Count - 1, 0));
        gui.Text("Events:");
        if (_eventsId.Count > 0)
            gui.Choice("", ref _selectedEvent, [.. _eventsId.Select(id => id[..Math.Min(id.Length, EventIdLength)])], columns: 6);
        using (gui.Row())
        {
            if (gui.Button("Update Events"))
                UpdateEvents().Forget();
            if (gui.Button("Create Event"))
                CreateEvent().Forget();
            if (_eventsId.Count > 0 && gui.Button("Delete Event"))
                DeleteEvent(_eventsId[_selectedEvent]).Forget();
        }
        if (_eventsId.Count > 0)
            DrawEvent(gui, _eventsId[_selectedEvent]);
        return false;
    }

    void DrawEvent(DebugGui gui, string id)
    {
        if (_eventsMap.TryGetValue(id, out var info))
            gui.Text($"{id}\nStart: {info.startTime.ToDateTime:g} GMT\nDuration: {info.duration}\nBasket Size: {info.basketSize}");
        using (gui.Row())
        {
            _randomPlayersCount = gui.IntField(_randomPlayersCount, 100);
            if (gui.Button("Add Random Players"))
                AddRandomPlayers(id, _randomPlayersCount).Forget();
        }
        if (!_leaderboards.TryGetValue(ToKey(id), out var boards) || boards.Count == 0)
            return;
        gui.Choice("", ref _selectedLeaderboard,
            [.. boards.Select(board => board.leaderboardId![^Math.Min(board.leaderboardId!.Length, LeaderboardIdLength)..])], columns: 8);
        DrawLeaderboard(gui, boards[Math.Clamp(_selectedLeaderboard, 0, boards.Count - 1)]);
    }

    void DrawLeaderboard(DebugGui gui, Cheat.TLELeaderboard board)
    {
        using var scroll = gui.Scroll(0);
        if (board.players.Any(row => row.playerId == _playerId))
        {
            using var row = gui.Row();
            _score = gui.IntField(_score, 100);
            if (gui.Button("Set My Score"))
                SetMyScore(board.leaderboardId!).Forget();
        }
        foreach (var row in board.players.OrderBy(row => row.rank))
            gui.Text($"{(row.playerId == _playerId ? "==> " : "")}{row.rank}# {row.playerId}: score={row.score} nick={row.payload?.nickname} level={row.payload?.level}");
    }

    async Task CreateEvent()
    {
        var created = await new Cheat.CreateTLE { startTime = Timestamp.Now, duration = EventDuration, basketSize = BasketSize };
        _eventsId.AddRange(created.events.Select(info => info.eventId!));
    }

    async Task DeleteEvent(string id)
    {
        var left = await new Cheat.DeleteTLE { eventId = id };
        SetEvents(left.events);
    }

    async Task SetMyScore(string leaderboard)
    {
        var changed = await new Cheat.SetPlayerScore { leaderboard = leaderboard, score = _score };
        Merge(GetEventId(leaderboard), [changed]);
    }

    void SetEvents(TLEEventInfo[] events)
    {
        _eventsId.Clear();
        _eventsId.AddRange(events.Select(info => info.eventId!));
        foreach (var info in events)
            _eventsMap[info.eventId!] = info;
    }

    /// <summary>Adds new leaderboards to the list, and replaces those that are already in it.</summary>
    void Merge(string eventId, IEnumerable<Cheat.TLELeaderboard> fetched)
    {
        if (!_leaderboards.TryGetValue(ToKey(eventId), out var known))
            _leaderboards[ToKey(eventId)] = known = [];
        foreach (var board in fetched)
        {
            int index = known.FindIndex(other => other.leaderboardId == board.leaderboardId);
            if (index < 0)
                known.Add(board);
            else
                known[index] = board;
        }
    }

    /// <summary>Returns the ID of a leaderboard's event. It is the first part of the leaderboard's own ID.</summary>
    static string GetEventId(string leaderboard) => leaderboard.Split('_')[0];

    /// <summary>Returns an event's ID in a uniform format, because the server can write the same ID in several ways.</summary>
    static string ToKey(string eventId) => Guid.TryParse(eventId, out var id) ? id.ToString() : eventId;
}
