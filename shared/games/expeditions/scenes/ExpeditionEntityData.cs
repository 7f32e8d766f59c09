using System.Numerics;

namespace Corvane;

/// <summary>A kind of object on the maps of expeditions, such as reeds or a bridge. A map can contain several objects of the same kind.</summary>
/// <remarks>
/// The player clears obstacles (<see cref="ExpeditionObstacleData"/>), and works at buildings (<see cref="ExpeditionBuildingData"/>).
/// <see cref="ExpeditionSceneData.places"/> lists the objects on a map.
/// </remarks>
public abstract class ExpeditionEntityData : GameItem
{
    /// <summary>The area that the object covers, in cells of the map.</summary>
    public Vector2Int size = Vector2Int.one;

    /// <summary>The model of the object or, for a building, its first model.</summary>
    [NamedAfterRecord]
    public AssetReferenceGameObject view = new();

    /// <summary>The position of signs above the object, relative to the object, in world units. If it is zero, the signs are at the top of the model.</summary>
    public Vector3 uiOffset;

    /// <summary>A factor for the distance to the object when the nearest of several targets is chosen. Above 1, the object counts as farther away.</summary>
    public float distanceCoef = 1;

    /// <summary>Returns all models that the object can have, beginning with <see cref="view"/>.</summary>
    public virtual IEnumerable<AssetReferenceGameObject> GetAllViews() => [view];

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (size.x < 1 || size.y < 1)
            result.LogError("Entity size should be > 0", Validation.Flags.Default);
        if (view.IsNull())
            result.NoAsset(nameof(view));
    }
}
