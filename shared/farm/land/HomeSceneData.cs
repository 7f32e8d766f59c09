using Corvane.Modules;

namespace Corvane;

/// <summary>The farm.</summary>
public class HomeSceneData : SceneData
{
    /// <summary>The whole grid, in cells.</summary>
    public RectInt fullSize;

    public Vector2Int[] roads = [];

    /// <summary>The roads of a new farm.</summary>
    public Roads.RoadsForSet[] startRoads = [];

    /// <summary>The position of an area is its <see cref="ExpansionId"/>, which profiles store: add new ones at the end.</summary>
    public ExpansionData[] expansions = [];

    /// <summary>Stands on every new farm.</summary>
    public SceneObjectData[] initialMap = [];

    /// <summary>Added later to farms that already exist. Profiles count what they received: add new entries at the end.</summary>
    public SceneObjectData[] hardSpawn = [];

    /// <summary>The area in which each cell lies.</summary>
    /// <remarks>Worked out once; areas don't overlap.</remarks>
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

    /// <summary>The entity stands on every new farm.</summary>
    public bool IsOnScene(PlayerEntityData entity) => initialMap.Any(place => entity.Equals(place.entityData));
}
