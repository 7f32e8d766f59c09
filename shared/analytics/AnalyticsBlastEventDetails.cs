using System.Globalization;
using System.Text.Json;

namespace Corvane;

/// <summary>What analytics learn of a level in an event of the tile puzzle.</summary>
public static class AnalyticsBlastEventDetails
{
    /// <summary>A round begins: what it asks for, and what the player has to help.</summary>
    public static string CreateStartDetailsJson(BlastEventPromoProgress progress)
    {
        var level = progress.blastLevel!;
        var size = level.field!.FieldSize;
        return Join(
            Tasks(level.data.goals.Select(goal => (goal.type, goal.scoreLimit))),
            FormattableString.Invariant($$"""
                "size":{"x":{{size.x}}, "y":{{size.y}}}
                """),
            Boosters("available_boosters", progress.AvailableExpendables.Select(item => (item, SharedUtils.GetCurrentCount(ItemStack.BlastExpendable(item, 1))))),
            Guid(progress.AnalyticsGuid));
    }

    /// <summary>A round has ended: what was missing, and what was used.</summary>
    public static string CreateFinishDetailsJson(BlastLevel level, IEnumerable<(BlastExpendableItemData, int)> spent, BlastEventPromoProgress progress) => Join(
        Tasks(level.GetProgress().Select(goal => (goal.goal.Type, Math.Max(0, goal.limit - goal.score)))),
        Boosters("spent_boosters", spent),
        Guid(progress.AnalyticsGuid));

    public static string CreateTileDetailsJson(BlastLevel level, Vector2Int position, string? guid) => FormattableString.Invariant(
        $$"""{"x":{{position.x}}, "y":{{position.y}}, "minievent_guid":{{Text(guid)}}, "tile":"{{TileToString(level.GetTileData(position), level.GetTileEffectData(position))}}"}""");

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

    /// <summary>Two goals of a kind have the same name.</summary>
    static string Tasks(IEnumerable<(BlastGoalType type, int count)> tasks) =>
        "\"tasks\":" + Join([.. tasks.Select(task => Number(GoalToString(task.type), task.count))]);

    static string Boosters(string name, IEnumerable<(BlastExpendableItemData item, int count)> boosters) =>
        $"\"{name}\": " + Join([.. boosters.Select(booster => Number(booster.item.itemIdAsString, booster.count))]);

    static string Guid(string? guid) => "\"minievent_guid\": " + Text(guid);

    static string Number(string name, int count) => $"\"{name}\":" + count.ToString(CultureInfo.InvariantCulture);

    static string Text(string? text) => JsonSerializer.Serialize(text ?? "");

    static string Join(params string[] members) => "{" + string.Join(", ", members) + "}";
}
