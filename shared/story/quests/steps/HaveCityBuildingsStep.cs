using Corvane.Modules;

namespace Corvane;

/// <summary>Have a city building of a level: at a certain place, or anywhere.</summary>
public class HaveCityBuildingsStep : SimpleQuestStep
{
    public Variant<CityBuildingSlotData> entityData;
    public SceneId citySlot;
    public int requiredLevel = 1;

    public override bool CanForceReachTargetValue => false;
    public override Type ModuleType => typeof(PlayerCity);

    public override bool AlreadyComplete => value <= Count(entityData.ToVariant(), citySlot, requiredLevel);

    /// <summary>What a running quest keeps here is a place, never a target.</summary>
    public override float GetTargetValue(QuestStepProgress progress) => value;

    public override float GetProgress(QuestStepProgress progress) => Count(GetEntity(progress), GetPlace(progress), GetLevel(progress));

    /// <summary>The configured one, too, in place of one that the content no longer has.</summary>
    public CityBuildingSlotData? GetEntity(QuestStepProgress? progress) =>
        (Custom(progress) is { playerEntity: not ItemId.None and var entity } ? GameData.As<CityBuildingSlotData>(entity, throwOnNotFound: false) : null)
        ?? entityData.ToVariant();

    public int GetLevel(QuestStepProgress? progress) => Custom(progress) is { level: not 0 and var level } ? level : requiredLevel;

    /// <summary>Where it can be done; none when any place will do and none is open yet.</summary>
    public SceneId GetSlotId(QuestStepProgress? progress)
    {
        if (GetPlace(progress) is not SceneId.None and var place)
            return place;
        return GetEntity(progress) is { } entity ? PlayerCity.InstanceReadonly.GetFirstSceneId(entity, districtUnlocked: true) : SceneId.None;
    }

    /// <summary>What stands there.</summary>
    public CityBuildingSlotData? GetSlotData(QuestStepProgress? progress) =>
        GetPlace(progress) is not SceneId.None and var place
            ? CityData.Instance.GetSlotData(place) as CityBuildingSlotData
            : GetEntity(progress);

    /// <summary>The wanted level.</summary>
    public CityBuildingSlotLevelData? GetLevelData(QuestStepProgress? progress) => GetSlotData(progress)?.levels.At(GetLevel(progress) - 1);

    /// <summary>None when any will do.</summary>
    SceneId GetPlace(QuestStepProgress? progress) => Custom(progress) is { slotId: not SceneId.None and var slot } ? slot : citySlot;

    static int Count(CityBuildingSlotData? entity, SceneId place, int level)
    {
        var slots = PlayerCity.InstanceReadonly.slots;
        if (place != SceneId.None)
            return slots[place] is PlayerCitySlotBuilding building && building.level >= level ? 1 : 0;
        return entity is null ? 0 : slots.CountBuildings(entity, level);
    }

    static HaveCityBuildingsStepData? Custom(QuestStepProgress? progress) =>
        progress is null ? null : GetData<HaveCityBuildingsStepData>(progress);
}

/// <summary>The place of a quest that was made for one building. What is 0 isn't set.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class HaveCityBuildingsStepData
{
    public SceneId slotId;
    public int level;
    public ItemId playerEntity;
}
