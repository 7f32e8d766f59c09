using System.Globalization;

namespace Corvane.Contracts;

/// <summary>The id of a leaderboard, made of the event's id, the board's own and the tier: "ev7_lb2_3".</summary>
public static class TLELeaderboardExtensions
{
    public const char SEPARATOR = '_';

    public static string CreateNewId(string? instanceId, string? leaderboardId, uint tier) =>
        string.Create(CultureInfo.InvariantCulture, $"{instanceId}{SEPARATOR}{leaderboardId}{SEPARATOR}{tier}");

    /// <summary>Only the event's id may itself hold a separator.</summary>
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

    /// <summary>Cuts the text at its last separator and hands out what stands behind it.</summary>
    public static string ExtractLastEntrance(string text, out string last)
    {
        int idx = text.LastIndexOf(SEPARATOR);
        if (idx < 0)
            throw new ArgumentOutOfRangeException(nameof(idx), $"Separator '{SEPARATOR}' is not found for {text}");
        last = text[(idx + 1)..];
        return text[..idx];
    }
}
