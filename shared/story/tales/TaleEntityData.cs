using System.Numerics;
using Corvane.Modules;

namespace Corvane;

/// <summary>An object that a tale adds to the world.</summary>
public class TaleEntityData : TaleWorldNodeData
{
    public enum SpawnType
    {
        Initial = 0,
        TaleActive = 1,
        ActionActive = 2,
        ActionComplete = 3,
    }

    public enum DestroyType
    {
        ActionComplete = 0,
        TaleComplete = 1,
        DontDestroy = 2,
    }

    public AssetReferenceGameObject view = new();
    public Vector3 position;
    public SpawnType spawnType;

    /// <summary>The action that makes the object appear. Only used if <see cref="spawnType"/> refers to an action.</summary>
    public TaleActionData? spawnAction;

    public DestroyType destroyType;

    /// <summary>The action that removes the object. Only used if <see cref="destroyType"/> refers to an action.</summary>
    public TaleActionData? destroyAction;

    /// <summary>Whether the object is in the world at the player's current progress.</summary>
    public bool ShouldExist => !ShouldBeRemoved && spawnType switch
    {
        SpawnType.TaleActive => Tales.InstanceReadonly.GetState(owner) != TaleState.NotStarted,
        SpawnType.ActionActive => Tales.InstanceReadonly.GetState(spawnAction!) != TaleState.NotStarted,
        SpawnType.ActionComplete => Tales.InstanceReadonly.IsComplete(spawnAction!),
        _ => true,
    };

    public bool ShouldBeRemoved => destroyType switch
    {
        DestroyType.ActionComplete => Tales.InstanceReadonly.IsComplete(destroyAction!),
        DestroyType.TaleComplete => Tales.InstanceReadonly.IsComplete(owner),
        _ => false,
    };

    public override string editorDescription => $"<b>{Shorten(view.guid)}</b>\nSpawn: <b>{spawnType}</b>\nDestroy: <b>{destroyType}</b>";

    public override bool Validate(out string? error) =>
        view.IsNull() ? Fail("No entity", out error)
        : spawnType is SpawnType.ActionActive or SpawnType.ActionComplete && spawnAction is null ? Fail("No spawn action", out error)
        : destroyType == DestroyType.ActionComplete && destroyAction is null ? Fail("No destroy action", out error)
        : base.Validate(out error);
}
