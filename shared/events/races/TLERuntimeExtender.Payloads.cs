using System.Text;
using Corvane.Contracts;

namespace Corvane;

// The payload of a player on a leaderboard: what the game needs to show the player to others, such as the name. It is sent as JSON in UTF-8.
public sealed partial class TLERuntimeExtender
{
    /// <summary>Returns a player's payload, or null if nothing is stored.</summary>
    public static T? GetProfilePayload<T>(TLEPlayerRank row)
    {
        string? text = row.BinaryPayload is { Length: > 0 } binary ? Encoding.UTF8.GetString(binary) : row.JsonPayload;
        return string.IsNullOrEmpty(text) ? default : Serialization.DeserializeFromString<T>(text);
    }

    /// <summary>Replaces the payload of the current player.</summary>
    /// <returns>False if the leaderboard doesn't exist.</returns>
    public Task<bool> SetPlayerData<T>(string leaderboardId, T payload) =>
        Change(leaderboardId, leaderboard => leaderboard.SetPlayerData(_playerId, ToPayload(payload, indent: true)));

    /// <summary>Converts a payload to the form in which it is sent.</summary>
    /// <remarks>Replaced payloads have always been indented, unlike those of registrations. Both are read in the same way.</remarks>
    static byte[] ToPayload<T>(T payload, bool indent) => Encoding.UTF8.GetBytes(Serialization.SerializeToString(payload, indent));

    /// <summary>Converts a row of a leaderboard from the service's form to the game's.</summary>
    static TLEPlayerRank<T> FromRow<T>(TLEPlayerRank row) => new()
    {
        rank = row.Rank,
        score = row.PlayerScore!.Score,
        playerId = row.PlayerScore.PlayerId,
        payload = GetProfilePayload<T>(row),
    };
}
