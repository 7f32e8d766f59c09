namespace Corvane;

/// <summary>The city as it was laid out: its districts and every slot placed in it.</summary>
/// <remarks>
/// What a place is like may depend on the player's experiments. So the indexes list each place under everything that it
/// is in any experiment, and the look-ups then ask what it is for the player.
/// </remarks>
public class CityData : GameItemSingleton<CityData>
{
    /// <summary>In the order in which they are unlocked; the position is the district's number.</summary>
    public Variant<CityDistrictData>[] districts = [];

    public Variant<CitySlotInstanceData>[] slots = [];

    Dictionary<ItemId, int> _idByDistrict = [];
    Dictionary<SceneId, CitySlotInstanceData> _slotById = [];
    ILookup<ItemId, CitySlotInstanceData> _placesBySlot = Index<ItemId>([], _ => []);
    ILookup<ItemId, CitySlotInstanceData> _placesByDistrict = Index<ItemId>([], _ => []);
    ILookup<SceneId, CitySlotInstanceData> _dependants = Index<SceneId>([], _ => []);

    /// <summary>Every slot as the current player's experiments make it.</summary>
    public IEnumerable<CitySlotInstanceData> AllSlots => slots.Where(slot => !slot.IsNull).Select(slot => slot.ToVariant()!);

    public override void Init()
    {
        base.Init();
        _idByDistrict = districts.Select((district, id) => (district, id)).ToDictionary(entry => entry.district.itemId, entry => entry.id);
        var places = slots.Where(slot => !slot.IsNull).Select(slot => slot.item!).ToList();
        _slotById = places.ToDictionary(place => place.sceneId);
        _placesBySlot = Index(places, place => new[] { (ItemId)place.slotVariant.item });
        _placesByDistrict = Index(places, place => new[] { (ItemId)place.district.item });
        _dependants = Index(places, place => place.dependence.Select(dependence => dependence.sceneId));
    }

    /// <summary>None when nothing is placed there any more.</summary>
    public CitySlotInstanceData? GetSlot(SceneId sceneId) => _slotById.GetValueOrDefault(sceneId).ToVariant();

    public CitySlotData? GetSlotData(SceneId sceneId) => GetSlot(sceneId)?.SlotData;

    /// <summary>The places of one kind of slot.</summary>
    public IEnumerable<CitySlotInstanceData> GetSlots(CitySlotData slot) =>
        _placesBySlot[slot].Select(place => place.ToVariant()).Where(place => slot.Equals(place.slotVariant.item));

    public IEnumerable<CitySlotInstanceData> GetSlots(CityDistrictData? district) =>
        _placesByDistrict[district].Select(place => place.ToVariant()).Where(place => Equals(place.district.item, district));

    /// <summary>A number that no district has gives the places outside all districts.</summary>
    public IEnumerable<CitySlotInstanceData> GetSlots(int district) => GetSlots(districts.At(district).ToVariant());

    /// <summary>The first place of a kind of slot, or none.</summary>
    public SceneId GetFirstSceneId(CitySlotData slot) => GetSlots(slot).FirstOrDefault()?.sceneId ?? SceneId.None;

    public bool IsOnScene(CitySlotData slot) => GetSlots(slot).Any();

    /// <summary>-1 for a district that isn't part of the city.</summary>
    public int GetDistrictId(CityDistrictData district) => _idByDistrict.GetValueOrDefault(district.itemId, -1);

    /// <summary>Places that wait for that one, with the level that they wait for.</summary>
    public IEnumerable<(CitySlotInstanceData Slot, int Level)> GetDependants(SceneId sceneId) =>
        from place in _dependants[sceneId]
        let slot = place.ToVariant()
        from dependence in slot.dependence
        where dependence.sceneId == sceneId
        select (slot, dependence.level);

    /// <summary>The player level at which something can first be built there.</summary>
    public int GetBuildingUnlockLevel(CitySlotInstanceData slot)
    {
        int building = slot is CityBuildingInstanceData { SlotData: CityBuildingSlotData { levels: [var first, ..] } } ? first.requiredLevel : 0;
        return Math.Max(building, slot.requiredLevel);
    }

    public int GetBuildingUnlockLevel(SceneId sceneId) => GetSlot(sceneId) is { } slot ? GetBuildingUnlockLevel(slot) : 0;

    /// <summary>The lowest of all places of that kind; 0 when there is none.</summary>
    public int GetBuildingUnlockLevel(CitySlotData slot) => GetSlots(slot).Select(GetBuildingUnlockLevel).DefaultIfEmpty().Min();

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        foreach (var slot in slots)
            if (slot.IsNull)
                result.LogError("Удаленные слоты в городе", Validation.Flags.Default);
    }

    static ILookup<TKey, CitySlotInstanceData> Index<TKey>(List<CitySlotInstanceData> places, Func<CitySlotInstanceData, IEnumerable<TKey>> keysOf) => (
        from place in places
        from key in (place.variant?.variants ?? []).OfType<CitySlotInstanceData>().Prepend(place).SelectMany(keysOf).Distinct()
        select (key, place)).ToLookup(entry => entry.key, entry => entry.place);
}
