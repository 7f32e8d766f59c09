using Corvane.Events;
using Corvane.Games;
using Corvane.Trade;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Town;

/// <summary>The town: it builds all districts and lots when the scene loads, and knows where to find them.</summary>
public sealed class GameScenePlayerCity : WorldComponent<GameScenePlayerCity>
{
    readonly OrderedDictionary<SceneId, CitySlotBehaviour> _slotById = [];
    readonly OrderedDictionary<int, CityDistrictBehaviour> _districtById = [];
    readonly Dictionary<ItemId, List<CitySlotBehaviour>> _slotsByData = [];

    /// <summary>Decorations whose offer is open.</summary>
    int _offers;

    /// <summary>A decoration is on offer, and all others show where they are.</summary>
    public bool ArePointsShown => _offers > 0;

    public IEnumerable<CityDistrictBehaviour> Districts => _districtById.Values;

    public CityDistrictBehaviour? GetDistrict(int id) => _districtById.GetValueOrDefault(id);

    public CitySlotBehaviour? GetSlot(SceneId id) => _slotById.GetValueOrDefault(id);

    /// <summary>The first that stands on such a lot.</summary>
    public CitySlotBehaviour? GetSlot(ItemId data) => GetSlots(data).FirstOrDefault();

    public IEnumerable<CitySlotBehaviour> GetSlots(ItemId data) => _slotsByData.GetValueOrDefault(data) ?? [];

    public T? GetSlot<T>() where T : CitySlotBehaviour => GetSlots<T>().FirstOrDefault();

    public IEnumerable<T> GetSlots<T>() where T : CitySlotBehaviour => _slotById.Values.OfType<T>();

    /// <summary>One that can wear the look. Built ones come first.</summary>
    public CitySlotBehaviour? GetSlot(CitySlotSkinData skin) =>
        ItemsMap.Instance.GetSlots(skin).SelectMany(data => GetSlots(data.itemId)).OrderByDescending(slot => slot.profileSlot.CanWearSkins).FirstOrDefault();

    /// <summary>Any of those that pass the filter.</summary>
    public T? GetRandomSlot<T>(Func<T, bool>? filter = null) where T : CitySlotBehaviour
    {
        T[] slots = [.. GetSlots<T>().Where(slot => filter?.Invoke(slot) != false)];
        return slots.Length == 0 ? null : slots[Random.Shared.Next(slots.Length)];
    }

    /// <summary>Leads the player to one of them.</summary>
    public void ShowRandomSlot<T>(Func<T, bool>? filter = null) where T : CitySlotBehaviour => ShowEntityTutorial.Start(filter).Forget();

    public void ShowSlot(SceneId id) => ShowSlot(GetSlot(id));

    public static void ShowSlot(CitySlotBehaviour? slot)
    {
        if (slot != null)
            ShowEntityTutorial.Start(slot).Forget();
    }

    public IEnumerable<CityBuildingBehaviour> GetBuildings(int district) => GetSlots<CityBuildingBehaviour>().Where(building => building.District.Id == district);

    public IEnumerable<CityBuildingBehaviour> GetBuildings(CityBuildingType type, int district) => GetBuildings(district).Where(building => building.slotData.buildingType == type);

    /// <summary>Any of that type.</summary>
    public CityBuildingBehaviour? GetBuilding(CityBuildingType type, int district) =>
        GetRandomSlot<CityBuildingBehaviour>(building => building.District.Id == district && building.slotData.buildingType == type);

    /// <summary>The home or workplace of somebody.</summary>
    public CityBuildingBehaviour? GetCharacterBuilding(CityBuildingType type, int district, CharacterData character) =>
        GetBuildings(type, district).FirstOrDefault(building => building.HasCharacter(character));

    /// <summary>A decoration is on offer: all others show where they are.</summary>
    public void ShowPoints(CityDecorationBehaviour active)
    {
        _offers++;
        foreach (var decoration in GetSlots<CityDecorationBehaviour>())
            decoration.ShowPoint(active);
    }

    /// <summary>The offer has closed. If the next one opens at once, the points stay.</summary>
    public void HidePoints(CityDecorationBehaviour active)
    {
        _offers--;
        VornSchedule.Instance.ScheduleNextFrame(() =>
        {
            if (ArePointsShown || IsDestroyed)
                return;
            foreach (var decoration in GetSlots<CityDecorationBehaviour>())
                decoration.HidePoint(active);
        });
    }

    /// <summary>The behaviour that goes with a kind of lot.</summary>
    /// <returns>Null for a kind that the game doesn't know.</returns>
    public static CitySlotBehaviour? CreateEntity(CitySlotInstanceData data, SceneObject parent)
    {
        CitySlotBehaviour? slot = data switch
        {
            CitySurpriseDecorInstanceData => new SurpriseDecorBehaviour(),
            CityDecorationInstanceData => new CityDecorationBehaviour(),
            CityAdvertisementInstanceData => new CityAdvertisementBehaviour(),
            EventIslandInstanceData => new EventIslandEntityBehaviour(),
            CityBuildingInstanceData { SlotData: var building } => building!.buildingType switch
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
            },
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

    /// <summary>The land is there now, too.</summary>
    public override void WorldLoaded()
    {
        foreach (var slot in _slotById.Values)
            slot.UpdateReflection();
    }

    protected override async Task OnLoadScene()
    {
        foreach (var district in CityData.Instance.districts)
            AddDistrict(Object.AddChild(new CityDistrictBehaviour(district.ToVariant()!)));
        await Task.WhenAll([.. Districts.Select(district => district.Spawn(Scene)), .. _slotById.Values.OrderBy(slot => slot.District.Id).Select(TrySpawn)]);
    }

    /// <summary>One that can't be shown doesn't keep the player from the others.</summary>
    async Task TrySpawn(CitySlotBehaviour slot)
    {
        try
        {
            await slot.Spawn(Scene);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, slot);
        }
    }

    void AddDistrict(CityDistrictBehaviour district)
    {
        _districtById.Add(district.Id, district);
        foreach (var place in district.Data.Slots)
        {
            if (CreateEntity(place, district.Object) is not { } slot)
                continue;
            slot.Setup(district, place);
            _slotById.Add(place.sceneId, slot);
            _slotsByData.AddToList(slot.slotData.itemId, slot);
        }
    }
}
