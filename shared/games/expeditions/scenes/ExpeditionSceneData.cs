namespace Corvane;

/// <summary>The map of an expedition: a grid of cells, and the objects and characters on it.</summary>
/// <remarks>
/// The map is drawn with letters, one for each square of the land. Positions and distances in the game are more precise: they are in cells, of which each
/// square has several. For the server's checks, the map is also divided into larger zones: see ExpeditionSceneData.Zones.cs.
/// </remarks>
public partial class ExpeditionSceneData : SceneData
{
    /// <summary>The length of a square's edge, in cells.</summary>
    public const int SquareCells = 2;

    /// <summary>The maximum width of a map, in squares. The ids of objects depend on it, so it must not change.</summary>
    public const int MostSquares = 128;

    // The content build sets the following fields from the drawing of the map.

    /// <summary>The area of the map, in cells. It begins at the cell (0, 0).</summary>
    public RectInt gridRect;

    /// <summary>The ground of the map: a string for each row of squares, with a dot where characters can walk, otherwise "#".</summary>
    public string[] ground = [];

    /// <summary>The cell on which the player arrives.</summary>
    public Vector2Int avatarSpawn;

    /// <summary>The objects on the map, grouped by kind.</summary>
    public ExpeditionObjectGroup[] places = [];

    /// <summary>The ids of buildings that are visible from the start, even under clouds.</summary>
    public SceneId[] landmarks = [];

    /// <summary>The characters who wait on the map.</summary>
    public ExpeditionPersonData[] people = [];

    // Content files can set the following fields.

    /// <summary>The length of a cell's edge, in world units. Only analytics uses this value. The map always uses 0.5.</summary>
    public float cellSize = 0.5f;

    /// <summary>The minimum width of a passage, in cells. Land behind narrower passages stays covered by clouds, and hints avoid such passages.</summary>
    public int passSize = 2;

    /// <summary>The width of the thin clouds around the visible land, in cells.</summary>
    public int frontierSize = 1;

    /// <summary>The longest path that the player's character walks completely, in cells. On longer paths, the middle part is skipped.</summary>
    public int maxPathCellsSize = 20;

    /// <summary>If the middle part of a long path is skipped, the number of cells that the character walks before and after it.</summary>
    public int afterTeleportCells = 6;

    /// <summary>The capacity of <see cref="ExpeditionSceneProgress.cleared"/>. When full, its ids move to <see cref="Modules.ExpeditionObstacles"/>.</summary>
    public int clearedBufferCapacity = 100;

    /// <summary>Returns the id of an object on the map. It is made from the object's position, so a moved object gets a new id.</summary>
    /// <param name="square">The square with the lowest coordinates that the object covers.</param>
    public static SceneId GetObjectId(Vector2Int square) => (SceneId)(1 + square.x + square.y * MostSquares);

    /// <summary>Returns the cell with the lowest coordinates that an object covers. The opposite of <see cref="GetObjectId"/>, but in cells.</summary>
    public static Vector2Int GetPosition(SceneId id)
    {
        int index = (int)id - 1;
        return new(index % MostSquares * SquareCells, index / MostSquares * SquareCells);
    }

    /// <summary>Returns whether the map has this object, with this id, at this position.</summary>
    public bool Has(ExpeditionEntityData thing, SceneId id, Vector2Int position) =>
        position == GetPosition(id) && Array.Exists(places, group => thing.Equals(group.entity) && group.ids.Contains(id));

    /// <summary>Returns whether characters can walk on the ground of a cell. Objects that may stand there aren't considered.</summary>
    public bool IsPassable(Vector2Int cell) =>
        gridRect.Contains(cell) && ground[(cell.y - gridRect.y) / SquareCells][(cell.x - gridRect.x) / SquareCells] == '.';
}
