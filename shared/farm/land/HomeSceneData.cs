using Corvane.Modules;

namespace Corvane;

/// <summary>The map of the farm.</summary>
public class HomeSceneData : SceneData
{
    /// <summary>The bounds of the farm, in cells.</summary>
    public RectInt fullSize;

    public Vector2Int[] roads = [];

    /// <summary>The roads of a new farm.</summary>
    public Roads.RoadsForSet[] startRoads = [];

    /// <summary>The pieces of land that can be bought. Profiles store their indices, so new entries must be added at the end.</summary>
    public ExpansionData[] expansions = [];

    /// <summary>The objects on a new farm.</summary>
    public SceneObjectData[] initialMap = [];

    /// <summary>Objects that are added to existing farms. Profiles count the entries that they have received, so new ones must be added at the end.</summary>
    public SceneObjectData[] hardSpawn = [];

    /// <summary>The expansion in which each cell lies.</summary>
    /// <remarks>Calculated once. Expansions must not overlap.</remarks>
    public IReadOnlyDictionary<Vector2Int, ExpansionId> ExpansionByCell => _expansionByCell ??= MapCells();

    Dictionary<Vector2Int, ExpansionId>? _expansionByCell;

    Dictionary<Vector2Int, ExpansionId> MapCells()
    {
        var cells = new Dictionary<Vector2Int, ExpansionId>();
        for (int i = 0; i < expansions.Length; i++)
            foreach (var cell in expansions[i].rect.Cells)
                cells[cell] = (ExpansionId)i;
        return cells;
    }

    /// <summary>Returns whether a new farm contains an object of this kind.</summary>
    public bool IsOnScene(PlayerEntityData entity) => initialMap.Any(placed => entity.Equals(placed.entityData));
}
