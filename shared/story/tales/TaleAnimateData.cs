using Corvane.Modules;

namespace Corvane;

/// <summary>An animation that a building or an object plays from a certain moment of a tale.</summary>
public partial class TaleAnimateData : TaleWorldNodeData
{
    /// <summary>The moment at which the animation starts: when the tale or one of its actions becomes active, or is complete.</summary>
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

    /// <summary>The town's building that is animated. Only used if <see cref="entityType"/> is <see cref="EntityType.CitySlot"/>.</summary>
    public SceneId citySlot;

    /// <summary>Whether <see cref="animName"/> is an animation of the model, or one that the object's code plays.</summary>
    public EntityAnimationType type;

    public EntityType entityType;

    /// <summary>The tale's object that is animated. Only used if <see cref="entityType"/> is <see cref="EntityType.TaleEntity"/>.</summary>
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
            .ThenBy(animation => animation.triggerType); // An action becomes active before it is complete.
    }

    public override bool Validate(out string? error)
    {
        bool needsAction = triggerType is TriggerType.ActionActive or TriggerType.ActionComplete;
        if (needsAction && triggerAction is null)
            return Fail("No trigger action", out error);
        if (entityType == EntityType.TaleEntity && taleEntity is null)
            return Fail("No entity", out error);
        if (entityType == EntityType.CitySlot && citySlot == SceneId.None)
            return Fail("No city slot", out error);
        if (animName.Length == 0)
            return Fail("No animations", out error);
        return base.Validate(out error);
    }
}
