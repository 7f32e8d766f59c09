namespace Corvane;

/// <summary>The layout of the town: its districts and all lots.</summary>
/// <remarks>
/// A lot's properties can depend on the player's A/B tests. So the indexes list each lot under the values of all its variants, and
/// lookups then check the player's variant.
/// </remarks>
public class CityData : GameItemSingleton<CityData>
{
    /// <summary>The districts, in the order in which they are unlocked. The index is the district's id.</summary>
    public Variant<CityDistrictData>[] districts = [];

    public Variant<CitySlotInstanceData>[] slots = [];

    Dictionary<ItemId, int> _idByDistrict = [];
    Dictionary<SceneId, CitySlotInstanceData> _slotById = [];
    ILookup<ItemId, CitySlotInstanceData> _lotsBySlot = Index<ItemId>([], _ => []);
    ILookup<ItemId, CitySlotInstanceData> _lotsByDistrict = Index<ItemId>([], _ => []);
    ILookup<SceneId, CitySlotInstanceData> _dependants = Index<SceneId>([], _ => []);

    /// <summary>All lots, with the properties that apply to the current player. A/B tests can change them.</summary>
    public IEnumerable<CitySlotInstanceData> AllSlots => slots.Where(slot => !slot.IsNull).Select(slot => slot.ToVariant()!);

    public override void Init()
    {
        base.Init();
        _idByDistrict = districts.Select((district, id) => (district, id)).ToDictionary(entry => entry.district.itemId, entry => entry.id);
        var lots = slots.Where(slot => !slot.IsNull).Select(slot => slot.item!).ToList();
        _slotById = lots.ToDictionary(lot => lot.sceneId);
        _lotsBySlot = Index(lots, lot => new[] { (ItemId)lot.slotVariant.item });
        _lotsByDistrict = Index(lots, lot => new[] { (ItemId)lot.district.item });
        _dependants = Index(lots, lot => lot.dependence.Select(dependence => dependence.sceneId));
    }

    /// <summary>Returns a lot, or null if it no longer exists.</summary>
    public CitySlotInstanceData? GetSlot(SceneId sceneId) => _slotById.GetValueOrDefault(sceneId).ToVariant();

    public CitySlotData? GetSlotData(SceneId sceneId) => GetSlot(sceneId)?.SlotData;

    /// <summary>Returns all lots for one building or decoration.</summary>
    public IEnumerable<CitySlotInstanceData> GetSlots(CitySlotData slot) =>
        _lotsBySlot[slot].Select(lot => lot.ToVariant()).Where(lot => slot.Equals(lot.slotVariant.item));

    public IEnumerable<CitySlotInstanceData> GetSlots(CityDistrictData? district) =>
        _lotsByDistrict[district].Select(lot => lot.ToVariant()).Where(lot => Equals(lot.district.item, district));

    /// <summary>Returns the lots of a district. An id without a district returns the lots outside all districts.</summary>
    public IEnumerable<CitySlotInstanceData> GetSlots(int district) => GetSlots(districts.At(district).ToVariant());

    /// <summary>Returns the first lot for a building or decoration, or <see cref="SceneId.None"/>.</summary>
    public SceneId GetFirstSceneId(CitySlotData slot) => GetSlots(slot).FirstOrDefault()?.sceneId ?? SceneId.None;

    public bool IsOnScene(CitySlotData slot) => GetSlots(slot).Any();

    /// <summary>Returns the id of a district, or -1 if it isn't part of the town.</summary>
    public int GetDistrictId(CityDistrictData district) => _idByDistrict.GetValueOrDefault(district.itemId, -1);

    /// <summary>Returns the lots that stay locked until the given lot reaches a certain level, each with that level.</summary>
    public IEnumerable<(CitySlotInstanceData Slot, int Level)> GetDependants(SceneId sceneId) =>
        from lot in _dependants[sceneId]
        let slot = lot.ToVariant()
        from dependence in slot.dependence
        where dependence.sceneId == sceneId
        select (slot, dependence.level);

    /// <summary>Returns the player's level from which something can be built on a lot.</summary>
    public int GetBuildingUnlockLevel(CitySlotInstanceData slot)
    {
        int building = slot is CityBuildingInstanceData { SlotData: CityBuildingSlotData { levels: [var first, ..] } } ? first.requiredLevel : 0;
        return Math.Max(building, slot.requiredLevel);
    }

    public int GetBuildingUnlockLevel(SceneId sceneId) => GetSlot(sceneId) is { } slot ? GetBuildingUnlockLevel(slot) : 0;

    /// <summary>Returns the lowest player level from which the building can be built on any of its lots, or 0 if it has no lot.</summary>
    public int GetBuildingUnlockLevel(CitySlotData slot) => GetSlots(slot).Select(GetBuildingUnlockLevel).DefaultIfEmpty().Min();

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        foreach (var slot in slots)
            if (slot.IsNull)
                result.LogError("Удаленные слоты в городе", Validation.Flags.Default);
    }

    static ILookup<TKey, CitySlotInstanceData> Index<TKey>(List<CitySlotInstanceData> lots, Func<CitySlotInstanceData, IEnumerable<TKey>> keysOf) => (
        from lot in lots
        from key in (lot.variant?.variants ?? []).OfType<CitySlotInstanceData>().Prepend(lot).SelectMany(keysOf).Distinct()
        select (key, lot)).ToLookup(entry => entry.key, entry => entry.lot);
}
