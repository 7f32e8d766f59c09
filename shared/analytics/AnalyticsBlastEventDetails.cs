using System.Globalization;
using System.Text.Json;

namespace Corvane;

/// <summary>Creates the details that analytics get about rounds of the sorting puzzle in timed events, as JSON.</summary>
/// <remarks>The JSON is written by hand, because an object can contain the same name several times, which serializers don't allow.</remarks>
public static class AnalyticsBlastEventDetails
{
    /// <summary>Returns the details for the start of a round: the goals, the size of the board and the available boosters.</summary>
    public static string CreateStartDetailsJson(BlastEventPromoProgress progress)
    {
        var level = progress.blastLevel!;
        var size = level.field!.FieldSize;
        var available = progress.AvailableExpendables.Select(item => (item, SharedUtils.GetCurrentCount(ItemStack.BlastExpendable(item, 1))));
        return ToObject(
            Tasks(level.data.goals.Select(goal => (goal.type, goal.scoreLimit))),
            "\"size\":" + ToObject(Number("x", size.x), Number("y", size.y)),
            Boosters("available_boosters", available),
            Guid(progress.AnalyticsGuid));
    }

    /// <summary>Returns the details for the end of a round: the progress that each goal still needed, and the boosters that the player used.</summary>
    public static string CreateFinishDetailsJson(BlastLevel level, IEnumerable<(BlastExpendableItemData, int)> spent, BlastEventPromoProgress progress) =>
        ToObject(
            Tasks(level.GetProgress().Select(goal => (goal.goal.Type, Math.Max(0, goal.limit - goal.score)))),
            Boosters("spent_boosters", spent),
            Guid(progress.AnalyticsGuid));

    /// <summary>Returns the details for a booster that the player has used on a tile: its position and what is there.</summary>
    public static string CreateTileDetailsJson(BlastLevel level, Vector2Int position, string? guid) => ToObject(
        Number("x", position.x),
        Number("y", position.y),
        "\"minievent_guid\":" + Text(guid),
        "\"tile\":" + Text(TileToString(level.GetTileData(position), level.GetTileEffectData(position))));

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

    /// <summary>Returns the goals as the JSON member "tasks". Goals of the same kind share a name, so a name can appear twice.</summary>
    static string Tasks(IEnumerable<(BlastGoalType type, int count)> tasks) =>
        "\"tasks\":" + ToObject([.. tasks.Select(task => Number(GoalToString(task.type), task.count))]);

    static string Boosters(string name, IEnumerable<(BlastExpendableItemData item, int count)> boosters) =>
        $"\"{name}\": " + ToObject([.. boosters.Select(booster => Number(booster.item.itemIdAsString, booster.count))]);

    /// <summary>Returns the id of the event's run as a JSON member.</summary>
    static string Guid(string? guid) => "\"minievent_guid\": " + Text(guid);

    /// <summary>Returns a number as a JSON member.</summary>
    static string Number(string name, int count) => $"\"{name}\":" + count.ToString(CultureInfo.InvariantCulture);

    /// <summary>Returns a text as a JSON value, in quotation marks.</summary>
    static string Text(string? text) => JsonSerializer.Serialize(text ?? "");

    static string ToObject(params string[] members) => "{" + string.Join(", ", members) + "}";
}
