using Corvane.Modules;

namespace Corvane;

/// <summary>A task to own a town building of a certain level, either on a certain lot or on any.</summary>
/// <remarks>When a quest starts, it can replace the building, the lot and the level by <see cref="HaveCityBuildingsStepData"/>.</remarks>
public class HaveCityBuildingsStep : SimpleQuestStep
{
    /// <summary>The kind of building. Ignored if <see cref="citySlot"/> is set.</summary>
    public Variant<CityBuildingSlotData> entityData;

    /// <summary>The lot on which the building must stand, or None for any lot. With a lot, the task can only ask for one building.</summary>
    public SceneId citySlot;

    public int requiredLevel = 1;

    public override bool CanForceReachTargetValue => false;
    public override Type ModuleType => typeof(PlayerCity);

    public override bool AlreadyComplete => value <= Count(entityData.ToVariant(), citySlot, requiredLevel);

    /// <summary>Returns the required number of buildings. It is always the configured one, even if the quest replaces the lot, level or building.</summary>
    public override float GetTargetValue(QuestStepProgress progress) => value;

    public override float GetProgress(QuestStepProgress progress) => Count(GetEntity(progress), GetRequiredSlot(progress), GetLevel(progress));

    /// <summary>Returns the configured kind of building, or the one that replaces it in the running quest.</summary>
    public CityBuildingSlotData? GetEntity(QuestStepProgress? progress)
    {
        if (Custom(progress) is { playerEntity: not ItemId.None and var id } && GameData.As<CityBuildingSlotData>(id, throwOnNotFound: false) is { } replacement)
            return replacement;
        return entityData.ToVariant();
    }

    public int GetLevel(QuestStepProgress? progress) => Custom(progress) is { level: not 0 and var level } ? level : requiredLevel;

    /// <summary>Returns a lot on which the task can be done, or None if all suitable lots are in locked districts.</summary>
    public SceneId GetSlotId(QuestStepProgress? progress)
    {
        if (GetRequiredSlot(progress) is not SceneId.None and var slot)
            return slot;
        return GetEntity(progress) is { } entity ? PlayerCity.InstanceReadonly.GetFirstSceneId(entity, districtUnlocked: true) : SceneId.None;
    }

    /// <summary>Returns the building that the task asks for.</summary>
    public CityBuildingSlotData? GetSlotData(QuestStepProgress? progress) =>
        GetRequiredSlot(progress) is not SceneId.None and var slot
            ? CityData.Instance.GetSlotData(slot) as CityBuildingSlotData
            : GetEntity(progress);

    /// <summary>Returns the data of the building level that the task asks for.</summary>
    public CityBuildingSlotLevelData? GetLevelData(QuestStepProgress? progress) => GetSlotData(progress)?.levels.At(GetLevel(progress) - 1);

    /// <summary>Returns the lot that the task requires, or None if any lot is allowed.</summary>
    SceneId GetRequiredSlot(QuestStepProgress? progress) => Custom(progress) is { slotId: not SceneId.None and var slot } ? slot : citySlot;

    static int Count(CityBuildingSlotData? entity, SceneId slot, int level)
    {
        var slots = PlayerCity.InstanceReadonly.slots;
        if (slot != SceneId.None)
            return slots[slot] is PlayerCitySlotBuilding building && building.level >= level ? 1 : 0;
        return entity is null ? 0 : slots.CountBuildings(entity, level);
    }

    static HaveCityBuildingsStepData? Custom(QuestStepProgress? progress) =>
        progress is null ? null : GetData<HaveCityBuildingsStepData>(progress);
}

/// <summary>Values that replace the configured ones in a running quest. Values of 0 are ignored.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class HaveCityBuildingsStepData
{
    public SceneId slotId;
    public int level;
    public ItemId playerEntity;
}
