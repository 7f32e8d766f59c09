using Corvane.Modules;
using EntityType = Corvane.PlayAnimationStepData.EntityType;
using SpawnType = Corvane.TaleEntityData.SpawnType;

namespace Corvane;

// Developers can preview a single step with their own profile. The step's lot must then be unlocked. An object of a tale must be in the world,
// and stay there until the preview ends.
public abstract partial class EntityStepData
{
    public override bool canTest => entityType switch
    {
        EntityType.CitySlot => PlayerCity.InstanceReadonly.IsSlotUnlocked(citySlot),
        EntityType.TaleEntity => taleEntity?.spawnType switch
        {
            SpawnType.TaleActive => Tales.InstanceReadonly.IsActive(taleEntity.owner),
            SpawnType.ActionActive => Tales.InstanceReadonly.IsActive(taleEntity.spawnAction!),
            SpawnType.ActionComplete => Tales.InstanceReadonly.IsComplete(taleEntity.spawnAction!),
            _ => true,
        },
        _ => true,
    };

    /// <summary>Returns whether a request may run during the preview. Refuses requests that could make <see cref="canTest"/> false.</summary>
    public bool FilterTestRequest(RequestBase request)
    {
        if (entityType != EntityType.TaleEntity || request is not Tales.CompleteTaleAction complete)
            return true;
        return taleEntity?.spawnType switch
        {
            SpawnType.TaleActive => false, // Any action could be the last one of the tale.
            SpawnType.ActionActive => complete.action != taleEntity.spawnAction,
            _ => true,
        };
    }
}
