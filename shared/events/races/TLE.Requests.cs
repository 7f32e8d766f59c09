/*
 * Answers requests for a leaderboard or an event's information by asking the service for timed
 * events. Both requests check their id first and then await tle directly, not through Call, so an
 * exception from the service leaves Process instead of being logged and turned into a
 * ServiceResponse.
 */
namespace Corvane.Modules;

public sealed partial class TLE
{
    public sealed class GetTLELeaderboard : AsyncRequest<TLELeaderboard>
    {
        public string? leaderboardId;

        protected override async Task Process(TLE module, TLELeaderboard response)
        {
            if (leaderboardId is null)
                Fail("The request contains no leaderboard id");
            response.leaderboardId = leaderboardId;
            response.players = await tle!.Leaderboard<TLEPlayerInfo>(leaderboardId);
        }
    }

    public sealed class TLELeaderboard : Response
    {
        public string? leaderboardId;

        /// <summary>The players on the leaderboard. The best player comes first.</summary>
        public TLEPlayerRank<TLEPlayerInfo>[]? players;

        /// <summary>
        /// Searches the received rows without asking the service again. If players is null or has
        /// no matching row, the result is false and the rank 0, so check the result before using
        /// the rank.
        /// </summary>
        public bool TryGetPlayerRank(string? playerId, out int rank)
        {
            var row = Array.Find(players ?? [], row => row.playerId == playerId);
            rank = row?.rank ?? 0;
            return row != null;
        }
    }

    public sealed class GetTLEEvent : AsyncRequest<TLEEventResponse>
    {
        public string? eventId;

        protected override async Task Process(TLE module, TLEEventResponse response)
        {
            if (eventId is null)
                Fail("The request contains no event id");
            response.@event = await tle!.GetEventInfo(eventId);
        }
    }

    public sealed class TLEEventResponse : Response
    {
        public TLEEventInfo? @event;
    }
}
