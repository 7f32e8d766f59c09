using Corvane.Story;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Town;

/// <summary>Finds the districts and the lots of the town. In the code, a lot is called "slot". The other part of the class creates them.</summary>
public sealed partial class GameScenePlayerCity : WorldComponent<GameScenePlayerCity>
{
    readonly OrderedDictionary<SceneId, CitySlotBehaviour> _slotById = [];
    readonly OrderedDictionary<int, CityDistrictBehaviour> _districtById = [];
    readonly Dictionary<ItemId, List<CitySlotBehaviour>> _slotsByData = [];

    public IEnumerable<CityDistrictBehaviour> Districts => _districtById.Values;

    public CityDistrictBehaviour? GetDistrict(int id) => _districtById.GetValueOrDefault(id);

    public CitySlotBehaviour? GetSlot(SceneId id) => _slotById.GetValueOrDefault(id);

    /// <summary>Returns the first lot for this building or decoration, or null.</summary>
    public CitySlotBehaviour? GetSlot(ItemId data) => GetSlots(data).FirstOrDefault();

    public IEnumerable<CitySlotBehaviour> GetSlots(ItemId data) => _slotsByData.GetValueOrDefault(data) ?? [];

    public T? GetSlot<T>() where T : CitySlotBehaviour => GetSlots<T>().FirstOrDefault();

    public IEnumerable<T> GetSlots<T>() where T : CitySlotBehaviour => _slotById.Values.OfType<T>();

    /// <summary>Returns a lot on which the skin can be used, preferably one that is already built on. Null if there is none.</summary>
    public CitySlotBehaviour? GetSlot(CitySlotSkinData skin) =>
        ItemsMap.Instance.GetSlots(skin).SelectMany(data => GetSlots(data.itemId)).MaxBy(slot => slot.profileSlot.CanWearSkins);

    public T? GetRandomSlot<T>(Func<T, bool>? filter = null) where T : CitySlotBehaviour
    {
        T[] slots = [.. GetSlots<T>().Where(slot => filter?.Invoke(slot) != false)];
        return slots.Length == 0 ? null : slots[Random.Shared.Next(slots.Length)];
    }

    public IEnumerable<CityBuildingBehaviour> GetBuildings(int district) =>
        GetSlots<CityBuildingBehaviour>().Where(building => building.District.Id == district);

    public IEnumerable<CityBuildingBehaviour> GetBuildings(CityBuildingType type, int district) =>
        GetBuildings(district).Where(building => building.slotData.buildingType == type);

    /// <summary>Returns a random building of this type in the district, or null.</summary>
    public CityBuildingBehaviour? GetBuilding(CityBuildingType type, int district) =>
        GetRandomSlot<CityBuildingBehaviour>(building => building.District.Id == district && building.slotData.buildingType == type);

    /// <summary>Returns the building of this type in which a character lives or works, or null.</summary>
    public CityBuildingBehaviour? GetCharacterBuilding(CityBuildingType type, int district, CharacterData character) =>
        GetBuildings(type, district).FirstOrDefault(building => building.HasCharacter(character));

    /// <summary>Moves the camera to a random lot of this class that passes the filter, and highlights the lot.</summary>
    public void ShowRandomSlot<T>(Func<T, bool>? filter = null) where T : CitySlotBehaviour =>
        TutorialSystem.Start(() => ShowEntityTutorial.SlotSteps(filter)).Forget();

    public void ShowSlot(SceneId id) => ShowSlot(GetSlot(id));

    public static void ShowSlot(CitySlotBehaviour? slot)
    {
        if (slot != null)
            ShowEntityTutorial.Start(slot).Forget();
    }
}
