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

    /// <inheritdoc/>
    /// <remarks>The town itself determines the progress, so there is no counter that could be set.</remarks>
    public override bool CanForceReachTargetValue => false;

    public override Type ModuleType => typeof(PlayerCity);

    /// <inheritdoc/>
    /// <remarks>The quest hasn't started yet, so nothing has replaced the configured values.</remarks>
    public override bool AlreadyComplete => Count(GetWanted(null)) >= value;

    /// <summary>Returns the required number of buildings. It is always the configured one, even if the quest replaces the lot, level or building.</summary>
    public override float GetTargetValue(QuestStepProgress progress) => value;

    public override float GetProgress(QuestStepProgress progress) => Count(GetWanted(progress));

    /// <summary>Returns the wanted kind of building. Only applies if no lot is required.</summary>
    public CityBuildingSlotData? GetEntity(QuestStepProgress? progress) => GetWanted(progress).Entity;

    public int GetLevel(QuestStepProgress? progress) => GetWanted(progress).Level;

    /// <summary>Returns the required lot. Without one, returns the first suitable lot in an unlocked district, or None.</summary>
    public SceneId GetSlotId(QuestStepProgress? progress)
    {
        var wanted = GetWanted(progress);
        if (wanted.Slot != SceneId.None)
            return wanted.Slot;
        return wanted.Entity is { } entity ? PlayerCity.InstanceReadonly.GetFirstSceneId(entity, districtUnlocked: true) : SceneId.None;
    }

    /// <summary>Returns the building that the task asks for: that of the required lot or, without one, the wanted kind.</summary>
    public CityBuildingSlotData? GetSlotData(QuestStepProgress? progress)
    {
        var wanted = GetWanted(progress);
        return wanted.Slot == SceneId.None ? wanted.Entity : CityData.Instance.GetSlotData(wanted.Slot) as CityBuildingSlotData;
    }

    /// <summary>Returns the data of the building level that the task asks for, or null if there is no such building or level.</summary>
    public CityBuildingSlotLevelData? GetLevelData(QuestStepProgress? progress) => GetSlotData(progress)?.levels.At(GetLevel(progress) - 1);

    /// <summary>Returns the model of the building at the level that the task asks for. A level without its own model has that of the level below.</summary>
    public AssetReferenceGameObject? GetView(QuestStepProgress? progress)
    {
        if (GetSlotData(progress) is not { } building)
            return null;
        var levels = building.levels.Take(GetLevel(progress));
        return levels.LastOrDefault(level => !level.levelView.IsNull())?.levelView ?? building.mainView;
    }

    /// <summary>Returns what the task asks for in a running quest, or the configured values if <paramref name="progress"/> is null.</summary>
    Wanted GetWanted(QuestStepProgress? progress)
    {
        if (progress is null || GetData<HaveCityBuildingsStepData>(progress) is not { } custom)
            return new(entityData.ToVariant(), citySlot, requiredLevel);
        var entity = custom.playerEntity == ItemId.None ? null : GameData.As<CityBuildingSlotData>(custom.playerEntity, throwOnNotFound: false);
        return new(
            entity ?? entityData.ToVariant(),
            custom.slotId == SceneId.None ? citySlot : custom.slotId,
            custom.level == 0 ? requiredLevel : custom.level);
    }

    /// <summary>Returns how many such buildings the player has. With a lot, at most 1.</summary>
    static int Count(Wanted wanted)
    {
        var slots = PlayerCity.InstanceReadonly.slots;
        if (wanted.Slot != SceneId.None)
            return slots[wanted.Slot] is PlayerCitySlotBuilding building && building.level >= wanted.Level ? 1 : 0;
        return wanted.Entity is null ? 0 : slots.CountBuildings(wanted.Entity, wanted.Level);
    }

    /// <param name="Entity">The kind of building.</param>
    /// <param name="Slot">The lot on which the building must stand, or None for any lot. With a lot, the kind is ignored.</param>
    /// <param name="Level">The minimum level.</param>
    readonly record struct Wanted(CityBuildingSlotData? Entity, SceneId Slot, int Level);
}

/// <summary>Values that replace the configured ones in a running quest. Values of 0 are ignored.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class HaveCityBuildingsStepData
{
    public SceneId slotId;
    public int level;
    public ItemId playerEntity;
}
