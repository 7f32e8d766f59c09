using Corvane.Modules;

namespace Corvane;

/// <summary>A step about something that the scene brought in, or that stands in the world anyway.</summary>
public abstract class EntityStepData : ScenarioStepData
{
    public PlayAnimationStepData.EntityType entityType;
    public SceneId citySlot;
    public SavedScenarioVar savedObject = new();
    public TaleEntityData? taleEntity;

    /// <remarks>No tale is told yet, so nothing of one stands in the world.</remarks>
    public override bool canTest => entityType switch
    {
        PlayAnimationStepData.EntityType.CitySlot => PlayerCity.InstanceReadonly.IsSlotUnlocked(citySlot),
        PlayAnimationStepData.EntityType.TaleEntity => taleEntity is null,
        _ => true,
    };

    protected string? TargetCaption => entityType switch
    {
        PlayAnimationStepData.EntityType.CitySlot => CityData.Instance.GetSlotData(citySlot)?.caption.ToString(),
        PlayAnimationStepData.EntityType.TaleEntity => taleEntity?.view.guid,
        _ => savedObject.Caption,
    };

    public override bool Validate(out string? error) => entityType switch
    {
        PlayAnimationStepData.EntityType.TaleEntity when taleEntity is null => Fail("No entity", out error),
        PlayAnimationStepData.EntityType.CitySlot when citySlot == SceneId.None => Fail("No entity", out error),
        PlayAnimationStepData.EntityType.Saved when savedObject.IsEmpty => Fail("No object", out error),
        _ => base.Validate(out error),
    };
}
