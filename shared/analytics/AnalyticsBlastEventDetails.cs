using System.Globalization;
using System.Text.Json;

namespace Corvane;

/// <summary>Creates the details that analytics get about rounds of the sorting puzzle in timed events, as JSON.</summary>
/// <remarks>The format is fixed, including its irregular spaces and repeated names. So the texts are written by hand, without a serializer.</remarks>
public static class AnalyticsBlastEventDetails
{
    /// <summary>Returns the details for the start of a round: the goals, the size of the board and the available boosters.</summary>
    public static string CreateStartDetailsJson(BlastEventPromoProgress progress)
    {
        var level = progress.blastLevel!;
        var field = level.field!.FieldSize;
        string size = ToObject([("x", field.x), ("y", field.y)]);
        string goals = ToObject(level.data.goals.Select(goal => (GoalToString(goal.type), goal.scoreLimit)));
        string boosters = ToObject(progress.AvailableExpendables
            .Select(item => (item.itemIdAsString, SharedUtils.GetCurrentCount(ItemStack.BlastExpendable(item, 1)))));
        string guid = ToText(progress.AnalyticsGuid);
        return $$"""{"tasks":{{goals}}, "size":{{size}}, "available_boosters": {{boosters}}, "minievent_guid": {{guid}}}""";
    }

    /// <summary>Returns the details for the end of a round: the progress that each goal still needed, and the boosters that the player used.</summary>
    public static string CreateFinishDetailsJson(BlastLevel level, IEnumerable<(BlastExpendableItemData, int)> spent, BlastEventPromoProgress progress)
    {
        string goals = ToObject(level.GetProgress().Select(goal => (GoalToString(goal.goal.Type), Math.Max(0, goal.limit - goal.score))));
        string boosters = ToObject(spent.Select(booster => (booster.Item1.itemIdAsString, booster.Item2)));
        return $$"""{"tasks":{{goals}}, "spent_boosters": {{boosters}}, "minievent_guid": {{ToText(progress.AnalyticsGuid)}}}""";
    }

    /// <summary>Returns the details for a booster that the player has used on a tile: its position and what is there.</summary>
    public static string CreateTileDetailsJson(BlastLevel level, Vector2Int position, string? guid)
    {
        string tile = TileToString(level.GetTileData(position), level.GetTileEffectData(position));
        return string.Create(CultureInfo.InvariantCulture,
            $$"""{"x":{{position.x}}, "y":{{position.y}}, "minievent_guid":{{ToText(guid)}}, "tile":"{{tile}}"}""");
    }

    static string GoalToString(BlastGoalType type) => type switch
    {
        BlastGoalType.EliminateAnyObstacle => "box",
        BlastGoalType.ClearAnyEffect => "bubble",
        BlastGoalType.GrowRandomItem => "garden-bed",
        _ => "color",
    };

    static string TileToString(BlastTileData? tile, BlastTileEffectData? effect) => tile switch
    {
        BlastBoxObstacleTileData => "box",
        BlastGardenBedTileData => "garden-bed",
        BlastScoreTileData => effect is BlastBubbleEffectData ? "bubble" : "color",
        _ => "unknown",
    };

    /// <summary>Returns a JSON object with a number for each name. Goals of the same kind have the same name, so a name can appear twice.</summary>
    static string ToObject(IEnumerable<(string name, int count)> members) =>
        "{" + string.Join(", ", members.Select(member => string.Create(CultureInfo.InvariantCulture, $"\"{member.name}\":{member.count}"))) + "}";

    /// <summary>Returns a text as a JSON value, in quotation marks. Null becomes an empty text.</summary>
    static string ToText(string? text) => JsonSerializer.Serialize(text ?? "");
}
