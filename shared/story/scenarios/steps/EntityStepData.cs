using EntityType = Corvane.PlayAnimationStepData.EntityType;

namespace Corvane;

/// <summary>The base class for steps of a scenario that change an object, for example by playing its animation.</summary>
/// <remarks>
/// The object already exists: it stands on a lot in the town, belongs to a tale, or was created by an earlier step.
/// EntityStepData.Preview.cs decides whether developers can preview the step.
/// </remarks>
public abstract partial class EntityStepData : ScenarioStepData
{
    /// <summary>The kind of the object. Decides whether <see cref="citySlot"/>, <see cref="savedObject"/> or <see cref="taleEntity"/> identifies it.</summary>
    public EntityType entityType;

    /// <summary>The lot with the building or decoration, for <see cref="EntityType.CitySlot"/>.</summary>
    public SceneId citySlot;

    /// <summary>The name that the earlier step has given to the object, for <see cref="EntityType.Saved"/>.</summary>
    public SavedScenarioVar savedObject = new();

    /// <summary>The object that belongs to a tale, for <see cref="EntityType.TaleEntity"/>.</summary>
    public TaleEntityData? taleEntity;

    /// <summary>The object's name in the description of the step, which only developers see. Null if the object is missing.</summary>
    protected string? TargetCaption => entityType switch
    {
        EntityType.CitySlot => CityData.Instance.GetSlotData(citySlot)?.caption.ToString(),
        EntityType.TaleEntity => taleEntity?.view.guid, // The name of its model.
        _ => savedObject.Caption,
    };

    public override bool Validate(out string? error) => entityType switch
    {
        EntityType.TaleEntity when taleEntity is null => Fail("No entity", out error),
        EntityType.CitySlot when citySlot == SceneId.None => Fail("No entity", out error),
        EntityType.Saved when savedObject.IsEmpty => Fail("No object", out error),
        _ => base.Validate(out error),
    };
}
