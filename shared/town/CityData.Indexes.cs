namespace Corvane;

// Finds lots quickly. All players share these indexes, although A/B tests can change the properties of a lot for some of them. So a lot is listed under the
// values of all its variants, and a lookup then checks the current player's variant.
public partial class CityData
{
    Dictionary<ItemId, int> _idByDistrict = [];
    Dictionary<SceneId, CitySlotInstanceData> _slotById = [];
    ILookup<ItemId, CitySlotInstanceData> _lotsByBuilding = Index<ItemId>([], _ => []);
    ILookup<ItemId, CitySlotInstanceData> _lotsByDistrict = Index<ItemId>([], _ => []);

    /// <summary>The lots that depend on another one, by the id of the other one. The caller must check the current player's variant.</summary>
    ILookup<SceneId, CitySlotInstanceData> _dependants = Index<SceneId>([], _ => []);

    public override void Init()
    {
        base.Init();
        _idByDistrict = districts.Select((district, id) => (district, id)).ToDictionary(entry => entry.district.itemId, entry => entry.id);
        var lots = slots.Where(slot => !slot.IsNull).Select(slot => slot.item!).ToList();
        _slotById = lots.ToDictionary(lot => lot.sceneId);
        _lotsByBuilding = Index<ItemId>(lots, lot => [(ItemId)lot.slotVariant.item]);
        _lotsByDistrict = Index<ItemId>(lots, lot => [(ItemId)lot.district.item]);
        _dependants = Index(lots, lot => lot.dependence.Select(dependence => dependence.sceneId));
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
