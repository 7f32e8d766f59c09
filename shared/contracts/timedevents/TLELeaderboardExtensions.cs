using System.Globalization;

namespace Corvane.Contracts;

/// <summary>
/// Creates and parses the ids of leaderboards. Each consists of the event's id, the leaderboard's own id and the
/// tier: "ev7_lb2_3".
/// </summary>
public static class TLELeaderboardExtensions
{
    public const char SEPARATOR = '_';

    public static string CreateNewId(string? instanceId, string? leaderboardId, uint tier) =>
        string.Create(CultureInfo.InvariantCulture, $"{instanceId}{SEPARATOR}{leaderboardId}{SEPARATOR}{tier}");

    /// <summary>Splits the id of a leaderboard into its parts. Only the event's id may contain separators.</summary>
    public static (string instanceId, string leaderboardId, uint tier) ParseId(string id)
    {
        string rest = id;
        try
        {
            rest = ExtractLastEntrance(rest, out string tier);
            rest = ExtractLastEntrance(rest, out string leaderboard);
            return (rest, leaderboard, uint.Parse(tier, NumberStyles.Integer, CultureInfo.InvariantCulture));
        }
        catch (Exception exception)
        {
            throw new TLELeaderboardException(rest, "", "Failed to parse TLE leaderboard", exception);
        }
    }

    /// <summary>Splits a text at its last <see cref="SEPARATOR"/> and returns the first part. Throws if there is no separator.</summary>
    /// <param name="text">The text to split.</param>
    /// <param name="last">The second part.</param>
    public static string ExtractLastEntrance(string text, out string last)
    {
        int idx = text.LastIndexOf(SEPARATOR);
        if (idx < 0)
            throw new ArgumentOutOfRangeException(nameof(idx), $"Separator '{SEPARATOR}' is not found for {text}");
        last = text[(idx + 1)..];
        return text[..idx];
    }
}
