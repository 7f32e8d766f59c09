using Corvane.Modules;

namespace Corvane;

/// <summary>The base class for steps about an existing object: one that the scenario has created, a building of the town, or an object of a tale.</summary>
public abstract class EntityStepData : ScenarioStepData
{
    /// <summary>The kind of the object. Decides whether <see cref="citySlot"/>, <see cref="savedObject"/> or <see cref="taleEntity"/> identifies it.</summary>
    public PlayAnimationStepData.EntityType entityType;

    public SceneId citySlot;
    public SavedScenarioVar savedObject = new();
    public TaleEntityData? taleEntity;

    public override bool canTest => entityType switch
    {
        PlayAnimationStepData.EntityType.CitySlot => PlayerCity.InstanceReadonly.IsSlotUnlocked(citySlot),
        PlayAnimationStepData.EntityType.TaleEntity => taleEntity?.spawnType switch
        {
            TaleEntityData.SpawnType.TaleActive => Tales.InstanceReadonly.IsActive(taleEntity.owner),
            TaleEntityData.SpawnType.ActionActive => Tales.InstanceReadonly.IsActive(taleEntity.spawnAction!),
            TaleEntityData.SpawnType.ActionComplete => Tales.InstanceReadonly.IsComplete(taleEntity.spawnAction!),
            _ => true,
        },
        _ => true,
    };

    protected string? TargetCaption => entityType switch
    {
        PlayAnimationStepData.EntityType.CitySlot => CityData.Instance.GetSlotData(citySlot)?.caption.ToString(),
        PlayAnimationStepData.EntityType.TaleEntity => taleEntity?.view.guid,
        _ => savedObject.Caption,
    };

    /// <summary>Returns whether a request may run while developers preview the step. Refuses requests that could make <see cref="canTest"/> false.</summary>
    public bool FilterTestRequest(RequestBase request)
    {
        if (entityType != PlayAnimationStepData.EntityType.TaleEntity || request is not Tales.CompleteTaleAction complete)
            return true;
        return taleEntity?.spawnType switch
        {
            TaleEntityData.SpawnType.TaleActive => false,
            TaleEntityData.SpawnType.ActionActive => complete.action != taleEntity.spawnAction,
            _ => true,
        };
    }

    public override bool Validate(out string? error) => entityType switch
    {
        PlayAnimationStepData.EntityType.TaleEntity when taleEntity is null => Fail("No entity", out error),
        PlayAnimationStepData.EntityType.CitySlot when citySlot == SceneId.None => Fail("No entity", out error),
        PlayAnimationStepData.EntityType.Saved when savedObject.IsEmpty => Fail("No object", out error),
        _ => base.Validate(out error),
    };
}
