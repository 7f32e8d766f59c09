namespace Corvane.Modules;

// Cheats for the service that manages timed events and their leaderboards. They don't change the player's profile.
public sealed partial class Cheat
{
    static TLERuntimeExtender TimedEvents => Profile.current!.Extenders<TLERuntimeExtender>().First();

    static async Task<List<TLELeaderboard>> CreateLeaderboardList(TLERuntimeExtender service, IEnumerable<string> ids)
    {
        var leaderboards = new List<TLELeaderboard>();
        foreach (string id in ids)
            leaderboards.Add(new() { leaderboardId = id, players = await service.Leaderboard<TLEPlayerInfo>(id) });
        return leaderboards;
    }

    public sealed class TLEEventsList : Response
    {
        public TLEEventInfo[] events = [];
    }

    public sealed class TLELeaderboard : Response
    {
        public string? leaderboardId;

        /// <summary>The players on the leaderboard, the best one first.</summary>
        public TLEPlayerRank<TLEPlayerInfo>[] players = [];
    }

    public sealed class TLELeaderboards : Response
    {
        public TLELeaderboard[] leaderboards = [];
    }

    public sealed class GetTLEEvents : AsyncRequest<TLEEventsList>
    {
        protected override async Task Process(Cheat cheat, TLEEventsList response) => response.events = await TimedEvents.GetEvents();
    }

    /// <summary>Creates a timed event and adds the player to its first leaderboard.</summary>
    public sealed class CreateTLE : AsyncRequest<TLEEventsList>
    {
        public Timestamp startTime;
        public Duration duration;

        /// <summary>The maximum number of players on a leaderboard.</summary>
        public int basketSize;

        protected override async Task Process(Cheat cheat, TLEEventsList response)
        {
            var service = TimedEvents;
            var created = await service.CreateEvent(UniqueId.NewUuid(), startTime, duration, basketSize);
            response.events = [created];
            var player = new TLEPlayerInfo { level = Inventory.InstanceReadonly.level, nickname = Status.InstanceReadonly.nickname };
            await service.TryRegisterPlayer(created.eventId!, tier: 0, player);
        }
    }

    /// <summary>Deletes a timed event. The response contains the remaining events.</summary>
    public sealed class DeleteTLE : AsyncRequest<TLEEventsList>
    {
        public string? eventId;

        protected override async Task Process(Cheat cheat, TLEEventsList response) => response.events = await TimedEvents.DeleteEvent(eventId!);
    }

    /// <summary>Adds invented players to an event's leaderboards. Further calls change the scores of the same players.</summary>
    public sealed class SetRandomPlayers : AsyncRequest<TLELeaderboards>
    {
        public string? eventId;
        public int tier;
        public int count;

        protected override async Task Process(Cheat cheat, TLELeaderboards response)
        {
            var service = TimedEvents;
            string? player = Profile.current!.id;
            // Any random numbers will do, because only the server runs this request and the profile doesn't depend on them.
            var random = new ScopeRandom(Environment.TickCount);
            var players = Enumerable.Range(0, Math.Max(count, 0)).Select(i => (
                $"{player}-{i}",
                (long)(random.Next() % 1000),
                new TLEPlayerInfo { level = 1 + (random.Next() % 34), nickname = $"Fake Player {i}" })).ToList();
            var leaderboards = await service.UpdatePlayers(eventId!, (uint)tier, players);
            response.leaderboards = [.. await CreateLeaderboardList(service, leaderboards)];
        }
    }

    public sealed class GetLeaderboards : AsyncRequest<TLELeaderboards>
    {
        /// <summary>The ids of the leaderboards to return.</summary>
        public string[] leaderboards = [];

        protected override async Task Process(Cheat cheat, TLELeaderboards response) =>
            response.leaderboards = [.. await CreateLeaderboardList(TimedEvents, leaderboards)];
    }

    public sealed class AddPlayersScore : AsyncRequest<TLELeaderboard>
    {
        public string? leaderboard;

        /// <summary>The ids of the players whose score to increase.</summary>
        public string[] players = [];

        public int score;

        protected override async Task Process(Cheat cheat, TLELeaderboard response)
        {
            var service = TimedEvents;
            foreach (string player in players)
                await service.AddScoreForPlayer(leaderboard!, player, score);
            response.leaderboardId = leaderboard;
            response.players = await service.Leaderboard<TLEPlayerInfo>(leaderboard!);
        }
    }

    /// <summary>Sets the current player's score on a leaderboard.</summary>
    public sealed class SetPlayerScore : AsyncRequest<TLELeaderboard>
    {
        public string? leaderboard;
        public int score;

        protected override async Task Process(Cheat cheat, TLELeaderboard response)
        {
            var service = TimedEvents;
            await service.SetScore(leaderboard!, score);
            response.leaderboardId = leaderboard;
            response.players = await service.Leaderboard<TLEPlayerInfo>(leaderboard!);
        }
    }
}
