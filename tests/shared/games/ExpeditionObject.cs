namespace Corvane.Tests;

/// <summary>An object on the map of an expedition, such as an obstacle or a building.</summary>
sealed class ExpeditionObject(SceneId id, ExpeditionEntityData data)
{
    public SceneId Id => id;
    public ExpeditionEntityData Data => data;

    /// <summary>The squares of the map that the object covers.</summary>
    public IReadOnlyList<Vector2Int> Squares { get; } = [.. new RectInt(
        ExpeditionSceneData.GetPosition(id).x / ExpeditionSceneData.SquareCells,
        ExpeditionSceneData.GetPosition(id).y / ExpeditionSceneData.SquareCells,
        data.size.x / ExpeditionSceneData.SquareCells,
        data.size.y / ExpeditionSceneData.SquareCells).Cells];

    /// <summary>Whether the avatar can walk here: the obstacle has been cleared, or the building, such as a bridge, is finished.</summary>
    public bool IsOpen { get; set; }

    /// <summary>The energy that clearing the object costs.</summary>
    public int Energy => data is ExpeditionObstacleData obstacle ? obstacle.EnergyCost.amount : 0;
}
