using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>Describes an obstacle that the player is clearing on the map of an expedition as JSON, for analytics.</summary>
/// <remarks>
/// For example: <c>{"expedition_guid":"…","stage":2,"count":57,"x":12.5,"y":8,"title":"firstGrass"}</c>. The first two are null without a timed event.
/// </remarks>
static class AnalyticsObstacleDetails
{
    /// <param name="position">The position of the obstacle, in cells. Analytics get it in world units.</param>
    public static string ToJsonString(ExpeditionSceneProgress map, ExpeditionObstacleData obstacle, Vector2Int position)
    {
        var scene = map.SceneData;
        // The access is never null here, because ExpeditionScenes.Validate deletes progress without it.
        var expedition = map.access!.owner;
        var timedEvent = Promotions.InstanceReadonly.GetExpeditionEventProgress(expedition);
        // The number of cleared obstacles, including this one. It can be too high, because CountClearedObstacles returns the size of the array that marks them.
        int count = map.cleared.Count + ExpeditionObstacles.InstanceReadonly.CountClearedObstacles(scene) + 1;
        return JsonSerializer.Serialize(new
        {
            expedition_guid = timedEvent?.AnalyticsGuid,
            stage = timedEvent?.CurrentStage,
            count,
            x = position.x * scene.cellSize,
            y = position.y * scene.cellSize,
            title = obstacle.name,
        });
    }
}
