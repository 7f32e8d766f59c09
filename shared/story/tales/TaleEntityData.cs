using System.Numerics;
using Corvane.Modules;

namespace Corvane;

/// <summary>An object that a tale adds to the world.</summary>
/// <remarks>
/// The object appears at the moment that <see cref="spawnType"/> names, and stays until the moment that <see cref="destroyType"/> names. At the end of a tale,
/// all its actions count as completed.
/// </remarks>
public class TaleEntityData : TaleWorldNodeData
{
    /// <summary>The moment at which the object appears.</summary>
    public enum SpawnType
    {
        /// <summary>The object exists even before the tale starts.</summary>
        Initial = 0,

        /// <summary>The start of the tale.</summary>
        TaleActive = 1,

        /// <summary>The moment at which <see cref="spawnAction"/> becomes available.</summary>
        ActionActive = 2,

        /// <summary>The completion of <see cref="spawnAction"/>.</summary>
        ActionComplete = 3,
    }

    /// <summary>The moment at which the object is removed.</summary>
    public enum DestroyType
    {
        /// <summary>The completion of <see cref="destroyAction"/>.</summary>
        ActionComplete = 0,

        /// <summary>The end of the tale.</summary>
        TaleComplete = 1,

        /// <summary>The object stays after the end of the tale.</summary>
        DontDestroy = 2,
    }

    public AssetReferenceGameObject view = new();

    /// <summary>The position in the scene: x and z are farm cells, and y is the height in world units.</summary>
    public Vector3 position;

    public SpawnType spawnType;

    /// <summary>The action that makes the object appear. Only used if <see cref="spawnType"/> refers to an action.</summary>
    public TaleActionData? spawnAction;

    public DestroyType destroyType;

    /// <summary>The action that removes the object. Only used if <see cref="destroyType"/> refers to an action.</summary>
    public TaleActionData? destroyAction;

    /// <summary>Whether the object is in the world at the player's current progress.</summary>
    public bool ShouldExist => !ShouldBeRemoved && HasAppeared;

    /// <summary>Whether the moment of the object's removal has passed, even if the object has never appeared.</summary>
    public bool ShouldBeRemoved => destroyType switch
    {
        DestroyType.ActionComplete => Tales.InstanceReadonly.IsComplete(destroyAction!),
        DestroyType.TaleComplete => Tales.InstanceReadonly.IsComplete(owner),
        _ => false,
    };

    public override string editorDescription => $"<b>{Shorten(view.guid)}</b>\nSpawn: <b>{spawnType}</b>\nDestroy: <b>{destroyType}</b>";

    bool HasAppeared => spawnType switch
    {
        SpawnType.TaleActive => Tales.InstanceReadonly.GetState(owner) != TaleState.NotStarted,
        SpawnType.ActionActive => Tales.InstanceReadonly.GetState(spawnAction!) != TaleState.NotStarted,
        SpawnType.ActionComplete => Tales.InstanceReadonly.IsComplete(spawnAction!),
        _ => true,
    };

    public override bool Validate(out string? error)
    {
        if (view.IsNull())
            return Fail("No entity", out error);
        bool needsSpawnAction = spawnType is SpawnType.ActionActive or SpawnType.ActionComplete;
        if (needsSpawnAction && spawnAction is null)
            return Fail("No spawn action", out error);
        if (destroyType == DestroyType.ActionComplete && destroyAction is null)
            return Fail("No destroy action", out error);
        return base.Validate(out error);
    }
}
