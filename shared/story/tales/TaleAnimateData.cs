using System.Numerics;
using Corvane.Modules;

namespace Corvane;

/// <summary>An animation that a building or an object plays from a certain moment of a tale.</summary>
public class TaleAnimateData : TaleWorldNodeData
{
    public enum TriggerType
    {
        TaleActive = 0,
        TaleComplete = 1,
        ActionActive = 2,
        ActionComplete = 3,
    }

    /// <summary>The kinds of objects that can be animated.</summary>
    public enum EntityType
    {
        CitySlot = 0,
        TaleEntity = 1,
    }

    public TriggerType triggerType;

    /// <summary>The action that triggers the animation. Only used if <see cref="triggerType"/> refers to an action.</summary>
    public TaleActionData? triggerAction;

    public SceneId citySlot;
    public EntityAnimationType type;
    public EntityType entityType;
    public TaleEntityData? taleEntity;
    public string animName = "";

    /// <summary>Whether the player has reached the moment at which the animation starts.</summary>
    public bool IsTriggered => triggerType switch
    {
        TriggerType.TaleActive => Tales.InstanceReadonly.GetState(owner) != TaleState.NotStarted,
        TriggerType.TaleComplete => Tales.InstanceReadonly.IsComplete(owner),
        TriggerType.ActionActive => Tales.InstanceReadonly.GetState(triggerAction!) != TaleState.NotStarted,
        _ => Tales.InstanceReadonly.IsComplete(triggerAction!),
    };

    /// <summary>Returns the animations of a tale in the order of their triggers: first the start of the tale, then its actions, then its end.</summary>
    public static IEnumerable<TaleAnimateData> InOrder(TaleData tale)
    {
        var actions = tale.TraverseNodes<TaleActionData>().ToList();
        return tale.Animators
            .OrderBy(animation => animation.triggerType switch
            {
                TriggerType.TaleActive => -1,
                TriggerType.TaleComplete => actions.Count,
                _ => actions.IndexOf(animation.triggerAction!),
            })
            .ThenBy(animation => animation.triggerType);
    }

    public override Vector2 editorSize => new(200, 80);

    public override string editorDescription => TargetName is { Length: > 0 } name
        ? $"<b>{Shorten(name)}</b>\nTrigger: <b>{triggerType}</b>\nAnimation name: <b>{animName}</b>"
        : "<b>Error:</b> " + entityType switch
        {
            EntityType.TaleEntity when taleEntity is null => "no tale entity",
            EntityType.CitySlot when citySlot == SceneId.None => "no city slot",
            _ => "something went wrong",
        };

    string? TargetName => entityType == EntityType.TaleEntity ? taleEntity?.view.guid : CityData.Instance.GetSlotData(citySlot)?.caption.ToString();

    public override bool Validate(out string? error) =>
        triggerType is TriggerType.ActionActive or TriggerType.ActionComplete && triggerAction is null ? Fail("No trigger action", out error)
        : entityType == EntityType.TaleEntity && taleEntity is null ? Fail("No entity", out error)
        : entityType == EntityType.CitySlot && citySlot == SceneId.None ? Fail("No city slot", out error)
        : animName.Length == 0 ? Fail("No animations", out error)
        : base.Validate(out error);
}
