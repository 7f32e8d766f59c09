using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>Describes an obstacle that the player is clearing on the map of an expedition as JSON, for analytics.</summary>
static class AnalyticsObstacleDetails
{
    public static string ToJsonString(ExpeditionSceneProgress map, ExpeditionObstacleData obstacle, Vector2Int position)
    {
        var scene = map.SceneData;
        var running = Promotions.InstanceReadonly.GetExpeditionEventProgress(map.access!.owner);
        int clearedBefore = map.cleared.Count + ExpeditionObstacles.InstanceReadonly.CountClearedObstacles(scene);
        return JsonSerializer.Serialize(new
        {
            expedition_guid = running?.AnalyticsGuid,
            stage = running?.CurrentStage,
            count = clearedBefore + 1,
            x = position.x * scene.cellSize,
            y = position.y * scene.cellSize,
            title = obstacle.name,
        });
    }
}
