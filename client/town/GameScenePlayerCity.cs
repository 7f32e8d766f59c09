using Corvane.Events;
using Corvane.Games;
using Corvane.Story;
using Corvane.Trade;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Town;

/// <summary>The town of the current scene. Creates its districts and lots when the scene loads, and finds them later.</summary>
public sealed class GameScenePlayerCity : WorldComponent<GameScenePlayerCity>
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

    /// <summary>Creates the entity for a lot. If the game has no class for this kind of lot, logs an error and returns null.</summary>
    public static CitySlotBehaviour? CreateEntity(CitySlotInstanceData data, SceneObject parent)
    {
        CitySlotBehaviour? slot = data switch
        {
            CitySurpriseDecorInstanceData => new SurpriseDecorBehaviour(),
            CityDecorationInstanceData => new CityDecorationBehaviour(),
            CityAdvertisementInstanceData => new CityAdvertisementBehaviour(),
            EventIslandInstanceData => new EventIslandEntityBehaviour(),
            CityBuildingInstanceData building => CreateBuilding(building.SlotData!),
            _ => null,
        };
        if (slot == null)
        {
            Log.Error($"No behaviour for slot {data.GetType().Name}");
            return null;
        }
        slot.Object.Name = data.name;
        return parent.AddChild(slot);
    }

    /// <summary>Updates which buildings the water reflects. This needs the terrain, which has loaded by now.</summary>
    public override void WorldLoaded()
    {
        foreach (var slot in _slotById.Values)
            slot.UpdateReflection();
    }

    protected override async Task OnLoadScene()
    {
        foreach (var district in CityData.Instance.districts)
            AddDistrict(Object.AddChild(new CityDistrictBehaviour(district.ToVariant()!)));
        var districts = Districts.Select(district => district.Spawn(Scene));
        var slots = _slotById.Values.OrderBy(slot => slot.District.Id).Select(TrySpawn);
        await Task.WhenAll([.. districts, .. slots]);
    }

    static CityBuildingBehaviour CreateBuilding(CityBuildingSlotData building) => building.buildingType switch
    {
        CityBuildingType.CityHall => new CityHallEntityBehaviour(),
        CityBuildingType.Orderboard => new OrderboardEntityBehaviour(),
        CityBuildingType.Port => new PortEntityBehaviour(),
        CityBuildingType.Academy => new AcademyEntityBehaviour(),
        CityBuildingType.GarbageTruck => new GarbageTruckEntityBehaviour(),
        CityBuildingType.Market => new MarketEntityBehaviour(),
        CityBuildingType.Hydroplan => new HydroplanEntityBehaviour(),
        CityBuildingType.ArchitectureBureau => new ArchitectureBureauEntityBehaviour(),
        CityBuildingType.BureauDesk => new BureauDeskEntityBehaviour(),
        CityBuildingType.FarmDoghouse => new FarmDoghouseEntityBehaviour(),
        CityBuildingType.FarmHouse => new FarmMainHouseBehaviour(),
        CityBuildingType.FarmBarn => new BarnEntityBehaviour(),
        _ when building.screenless => new ScreenlessEntityBehaviour(),
        _ => new CityBuildingBehaviour(),
    };

    void AddDistrict(CityDistrictBehaviour district)
    {
        _districtById.Add(district.Id, district);
        foreach (var lot in district.Data.Slots)
        {
            if (CreateEntity(lot, district.Object) is not { } slot)
                continue;
            slot.Setup(district, lot);
            _slotById.Add(lot.sceneId, slot);
            _slotsByData.AddToList(slot.slotData.itemId, slot);
        }
    }

    /// <summary>Adds a lot to the scene. If that fails, the exception is only logged, so that the other lots still appear.</summary>
    Task TrySpawn(CitySlotBehaviour slot) => Guard.RunAsync(() => slot.Spawn(Scene), slot);
}
