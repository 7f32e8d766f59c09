using System.Text;
using Corvane.Contracts;

namespace Corvane;

// This class connects a player's profile with the service for time-limited events (TLE). For each player on a leaderboard, the service stores a payload: what
// the game needs to show the player to others, such as the name. This file reads and replaces payloads, which are JSON in UTF-8.
public sealed partial class TLERuntimeExtender
{
    /// <summary>Returns a player's payload, or null if nothing is stored.</summary>
    public static T? GetProfilePayload<T>(TLEPlayerRank row)
    {
        // The service can store bytes or text. The game itself only sends bytes.
        string? text = row.BinaryPayload is { Length: > 0 } binary ? Encoding.UTF8.GetString(binary) : row.JsonPayload;
        return string.IsNullOrEmpty(text) ? default : Serialization.DeserializeFromString<T>(text);
    }

    /// <summary>Replaces the payload of the current player.</summary>
    /// <returns>False if the leaderboard doesn't exist.</returns>
    public Task<bool> SetPlayerData<T>(string leaderboardId, T payload) => Change(leaderboardId, leaderboard =>
    {
        string text = Serialization.SerializeToString(payload, indent: true);
        return leaderboard.SetPlayerData(_playerId, Encoding.UTF8.GetBytes(text));
    });

    /// <summary>Converts a row of a leaderboard from the service's form to the game's. Each row has a score.</summary>
    static TLEPlayerRank<T> FromRow<T>(TLEPlayerRank row) => new()
    {
        rank = row.Rank,
        score = row.PlayerScore!.Score,
        playerId = row.PlayerScore.PlayerId,
        payload = GetProfilePayload<T>(row),
    };
}
