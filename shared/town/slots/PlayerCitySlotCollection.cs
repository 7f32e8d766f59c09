using Corvane.Modules;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>The lots of the player's town. Their ids are negative, those of the farm's objects positive.</summary>
public sealed class PlayerCitySlotCollection : SceneIdCollection<PlayerCitySlot>
{
    /// <summary>Creates the state of a lot when it is first read. Stores it only if the lot's district is unlocked.</summary>
    public override PlayerCitySlot? DefaultValue(SceneId key)
    {
        var slot = CreateSlot(key, out var config);
        if (slot != null && config!.DistrictId <= PlayerCity.InstanceReadonly.lastDistrict)
            this[key] = slot;
        return slot;
    }

    /// <summary>Creates the state of a lot. Returns null if the configuration has no such lot.</summary>
    public static PlayerCitySlot? CreateSlot(SceneId key, out CitySlotInstanceData? config)
    {
        if (key >= 0)
            throw new NotSupportedException("Player city SceneIds should be negative");
        config = CityData.Instance.GetSlot(key);
        if (config == null)
            return null;
        var slot = (PlayerCitySlot)SharedUtils.New(config.SlotProfileType);
        slot.sceneId = key;
        slot.sceneData = config.itemId;
        return slot;
    }

    public IEnumerable<(SceneId sceneId, PlayerCitySlot slot)> GetAllByData(CitySlotData data)
    {
        foreach (var (sceneId, slot) in this)
            if (slot.data?.itemId == data.itemId)
                yield return (sceneId, slot);
    }

    public PlayerCitySlotBuilding? GetBuilding(CityBuildingSlotData data, out SceneId sceneId)
    {
        (sceneId, var slot) = GetAllByData(data).FirstOrDefault();
        return slot as PlayerCitySlotBuilding;
    }

    public int CountBuildings(CityBuildingSlotData data, int minLevel) =>
        GetAllByData(data).Count(entry => entry.slot is PlayerCitySlotBuilding building && building.level >= minLevel);

    protected override Type? GetElementType(SceneId key, BsonReader? reader, BsonWriter? writer, PlayerCitySlot? element)
    {
        if (element != null)
            return element.GetType();
        if (CityData.Instance.GetSlot(key) is { } config)
            return config.SlotProfileType;
        Logger.Current.Log($"Profile has deleted slot {(int)key}");
        return typeof(PlayerCitySlot);
    }
}
