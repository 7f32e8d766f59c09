namespace Corvane;

/// <summary>The layout of the town: its districts and all lots.</summary>
/// <remarks>
/// A lot is a <see cref="CitySlotInstanceData"/>. The building or decoration that can be built there is a <see cref="CitySlotData"/>, which can have several
/// lots.
/// A lot's properties can depend on the player's A/B tests. So the indexes list each lot under the values of all its variants, and lookups then check the
/// player's variant.
/// </remarks>
public partial class CityData : GameItemSingleton<CityData>
{
    /// <summary>The districts, in the order in which they are unlocked. The index is the district's id.</summary>
    public Variant<CityDistrictData>[] districts = [];

    /// <summary>All lots.</summary>
    public Variant<CitySlotInstanceData>[] slots = [];

    Dictionary<ItemId, int> _idByDistrict = [];
    Dictionary<SceneId, CitySlotInstanceData> _slotById = [];
    ILookup<ItemId, CitySlotInstanceData> _lotsBySlotData = Index<ItemId>([], _ => []);
    ILookup<ItemId, CitySlotInstanceData> _lotsByDistrict = Index<ItemId>([], _ => []);

    /// <summary>The lots that depend on another one, by the id of the other one.</summary>
    ILookup<SceneId, CitySlotInstanceData> _dependants = Index<SceneId>([], _ => []);

    /// <summary>All lots, with the properties that apply to the current player. A/B tests can change them.</summary>
    public IEnumerable<CitySlotInstanceData> AllSlots => slots.Where(slot => !slot.IsNull).Select(slot => slot.ToVariant()!);

    public override void Init()
    {
        base.Init();
        _idByDistrict = districts.Select((district, id) => (district, id)).ToDictionary(entry => entry.district.itemId, entry => entry.id);
        var lots = slots.Where(slot => !slot.IsNull).Select(slot => slot.item!).ToList();
        _slotById = lots.ToDictionary(lot => lot.sceneId);
        _lotsBySlotData = Index<ItemId>(lots, lot => [(ItemId)lot.slotVariant.item]);
        _lotsByDistrict = Index<ItemId>(lots, lot => [(ItemId)lot.district.item]);
        _dependants = Index(lots, lot => lot.dependence.Select(dependence => dependence.sceneId));
    }

    /// <summary>Returns a lot, or null if it no longer exists.</summary>
    public CitySlotInstanceData? GetSlot(SceneId sceneId) => _slotById.GetValueOrDefault(sceneId).ToVariant();

    /// <summary>Returns the building or decoration for a lot, or null if the lot no longer exists.</summary>
    public CitySlotData? GetSlotData(SceneId sceneId) => GetSlot(sceneId)?.SlotData;

    /// <summary>Returns all lots for one building or decoration.</summary>
    public IEnumerable<CitySlotInstanceData> GetSlots(CitySlotData slot) =>
        _lotsBySlotData[slot].Select(lot => lot.ToVariant()).Where(lot => slot.Equals(lot.slotVariant.item));

    /// <summary>Returns the lots of a district or, for null, the lots outside all districts.</summary>
    public IEnumerable<CitySlotInstanceData> GetSlots(CityDistrictData? district) =>
        _lotsByDistrict[district].Select(lot => lot.ToVariant()).Where(lot => Equals(lot.district.item, district));

    /// <summary>Returns the lots of a district. An id without a district returns the lots outside all districts.</summary>
    public IEnumerable<CitySlotInstanceData> GetSlots(int district) => GetSlots(districts.At(district).ToVariant());

    /// <summary>Returns the first lot for a building or decoration, or <see cref="SceneId.None"/>.</summary>
    public SceneId GetFirstSceneId(CitySlotData slot) => GetSlots(slot).FirstOrDefault()?.sceneId ?? SceneId.None;

    /// <summary>Returns whether the town has a lot for a building or decoration.</summary>
    public bool IsOnScene(CitySlotData slot) => GetSlots(slot).Any();

    /// <summary>Returns the id of a district, or -1 if it isn't part of the town.</summary>
    public int GetDistrictId(CityDistrictData district) => _idByDistrict.GetValueOrDefault(district.itemId, -1);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        // For the game designers, in their language: "Deleted lots in the town".
        foreach (var slot in slots)
            if (slot.IsNull)
                result.LogError("Удаленные слоты в городе", Validation.Flags.Default);
    }

    /// <summary>Creates an index of lots. A lot whose variants have different keys is listed under each of them.</summary>
    static ILookup<TKey, CitySlotInstanceData> Index<TKey>(List<CitySlotInstanceData> lots, Func<CitySlotInstanceData, IEnumerable<TKey>> keysOf)
    {
        var entries =
            from lot in lots
            from key in GetVariants(lot).SelectMany(keysOf).Distinct()
            select (key, lot);
        return entries.ToLookup(entry => entry.key, entry => entry.lot);
    }

    /// <summary>Returns a lot and the records that can replace it in A/B tests.</summary>
    static IEnumerable<CitySlotInstanceData> GetVariants(CitySlotInstanceData lot) =>
        (lot.variant?.variants ?? []).OfType<CitySlotInstanceData>().Prepend(lot);
}
