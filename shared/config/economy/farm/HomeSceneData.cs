namespace Corvane;

/// <summary>The farm.</summary>
public class HomeSceneData : SceneData
{
    /// <summary>The whole grid, in cells.</summary>
    public RectInt fullSize;

    public Vector2Int[] roads = [];

    /// <summary>The position of an area is its <see cref="ExpansionId"/>, which profiles store: add new ones at the end.</summary>
    public ExpansionData[] expansions = [];

    /// <summary>Stands on every new farm.</summary>
    public SceneObjectData[] initialMap = [];

    /// <summary>Added later to farms that already exist. Profiles count what they received: add new entries at the end.</summary>
    public SceneObjectData[] hardSpawn = [];

    /// <summary>The entity stands on every new farm.</summary>
    public bool IsOnScene(PlayerEntityData entity) => initialMap.Any(place => entity.Equals(place.entityData));
}
