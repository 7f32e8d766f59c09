using Corvane.Services;

namespace Cheats;

/// <summary>The window of <see cref="TLECheatsScreen"/>, in which developers manage time-limited events and their leaderboards.</summary>
sealed class TLEWindow(TLECheatsScreen events)
{
    readonly string? _playerId = Profile.current?.id;
    int _score = 10, _randomPlayersCount = 15;

    /// <summary>The indices of the selected buttons. There may be fewer buttons now than when the developer selected them.</summary>
    int _selectedEvent, _selectedLeaderboard;

    /// <returns>Always false, because only the developer closes the window.</returns>
    public bool Draw(DebugGui gui)
    {
        gui.Text("Events:");
        var ids = events.eventsId;
        _selectedEvent = Math.Clamp(_selectedEvent, 0, Math.Max(ids.Count - 1, 0));
        if (ids.Count > 0)
            gui.Choice("", ref _selectedEvent, [.. ids.Select(id => id[..Math.Min(id.Length, 18)])], columns: 6);
        string? selected = ids.At(_selectedEvent);
        using (gui.Row())
        {
            if (gui.Button("Update Events"))
                events.UpdateEvents().Forget();
            if (gui.Button("Create Event"))
                events.CreateEvent().Forget();
            if (selected != null && gui.Button("Delete Event"))
                events.DeleteEvent(selected).Forget();
        }
        if (selected != null)
            DrawEvent(gui, selected);
        return false;
    }

    void DrawEvent(DebugGui gui, string id)
    {
        if (events.GetDetails(id) is { } details)
            gui.Text($"{id}\nStart: {details.startTime.ToDateTime:g} GMT\nDuration: {details.duration}\nBasket Size: {details.basketSize}");
        using (gui.Row())
        {
            _randomPlayersCount = gui.IntField(_randomPlayersCount, maxWidth: 100);
            if (gui.Button("Add Random Players"))
                events.AddRandomPlayers(id, _randomPlayersCount).Forget();
        }
        var boards = events.GetLeaderboards(id);
        if (boards.Length == 0)
            return;
        // The buttons show the ends of the IDs, because all of these IDs begin with that of the event.
        gui.Choice("", ref _selectedLeaderboard, [.. boards.Select(board => string.Concat(board.leaderboardId!.TakeLast(8)))], columns: 8);
        DrawLeaderboard(gui, boards[Math.Min(_selectedLeaderboard, boards.Length - 1)]);
    }

    void DrawLeaderboard(DebugGui gui, Cheat.TLELeaderboard board)
    {
        using var scroll = gui.Scroll(0);
        if (board.players.Any(row => row.playerId == _playerId))
        {
            using var row = gui.Row();
            _score = gui.IntField(_score, maxWidth: 100);
            if (gui.Button("Set My Score"))
                events.SetMyScore(board.leaderboardId!, _score).Forget();
        }
        foreach (var row in board.players.OrderBy(row => row.rank))
        {
            string mark = row.playerId == _playerId ? "==> " : "";
            gui.Text($"{mark}{row.rank}# {row.playerId}: score={row.score} nick={row.payload?.nickname} level={row.payload?.level}");
        }
    }
}
