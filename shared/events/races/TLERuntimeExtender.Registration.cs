using System.Text;
using Corvane.Contracts;

namespace Corvane;

// Adds players to the leaderboards of an event run. The service chooses the leaderboard, or creates a new one if all others are full.
public sealed partial class TLERuntimeExtender
{
    /// <summary>Adds the current player to a leaderboard of an event run, with a score of 0. Throws an exception if the run doesn't exist.</summary>
    public async Task<TLELeaderboardProperties> TryRegisterPlayer<T>(string eventId, uint tier, T payload)
    {
        var instance = await GetInstance(eventId);
        return await Register(instance, tier, _playerId, score: 0, payload);
    }

    /// <summary>Adds other players to the leaderboards of an event run. Those who are already there get the new score and payload.</summary>
    /// <returns>The ids of the players' leaderboards.</returns>
    public async Task<string[]> UpdatePlayers<T>(string eventId, uint tier, IEnumerable<(string playerId, long score, T payload)> players)
    {
        var instance = await GetInstance(eventId);
        // Several players can get into the same leaderboard.
        var ids = new SortedSet<string>(StringComparer.Ordinal);
        foreach (var (playerId, score, payload) in players)
        {
            var joined = await Register(instance, tier, playerId, score, payload);
            ids.Add(joined.Id!);
        }
        return [.. ids];
    }

    /// <param name="payload">The player's data that others see, such as the name.</param>
    async Task<TLELeaderboardProperties> Register<T>(ITLEInstance instance, uint tier, string playerId, long score, T payload)
    {
        var leaderboard = await instance.RegisterPlayer(new PlayerRegistrationRequest
        {
            Strategy = RegistrationStrategy.FillOrCreateNewBasket,
            Tier = tier,
            PivotTime = Now,
            BinaryPayload = Encoding.UTF8.GetBytes(Serialization.SerializeToString(payload)),
            PlayerScore = new() { PlayerId = playerId, Score = score },
        });
        var properties = await leaderboard.GetLeaderboardProperties();
        _leaderboards[properties.Id!] = leaderboard;
        return properties;
    }
}
