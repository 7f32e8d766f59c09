namespace Corvane;

/// <summary>The layout of the town: its districts and all lots.</summary>
/// <remarks>
/// A lot is a <see cref="CitySlotInstanceData"/>. The building or decoration that can be built there is a <see cref="CitySlotData"/>, which can have several
/// lots. A/B tests can change the properties of lots. All methods return lots with the properties that apply to the current player.
/// CityData.Indexes.cs finds lots quickly, and CityData.Unlocking.cs tells when they are unlocked.
/// </remarks>
public partial class CityData : GameItemSingleton<CityData>
{
    /// <summary>The districts, in the order in which they are unlocked. The index is the district's id.</summary>
    public Variant<CityDistrictData>[] districts = [];

    /// <summary>All lots. Use <see cref="AllSlots"/> to read their properties.</summary>
    public Variant<CitySlotInstanceData>[] slots = [];

    /// <summary>All lots that still exist, with the properties that apply to the current player.</summary>
    public IEnumerable<CitySlotInstanceData> AllSlots => slots.Where(slot => !slot.IsNull).Select(slot => slot.ToVariant()!);

    /// <summary>Returns a lot, or null if it no longer exists.</summary>
    public CitySlotInstanceData? GetSlot(SceneId sceneId) => _slotById.GetValueOrDefault(sceneId).ToVariant();

    /// <summary>Returns the building or decoration for a lot, or null if the lot no longer exists.</summary>
    public CitySlotData? GetSlotData(SceneId sceneId) => GetSlot(sceneId)?.SlotData;

    /// <summary>Returns all lots for one building or decoration.</summary>
    public IEnumerable<CitySlotInstanceData> GetSlots(CitySlotData building) =>
        _lotsByBuilding[building].Select(lot => lot.ToVariant()).Where(lot => building.Equals(lot.slotVariant.item));

    /// <summary>Returns the lots of a district or, for null, the lots outside all districts.</summary>
    public IEnumerable<CitySlotInstanceData> GetSlots(CityDistrictData? district) =>
        _lotsByDistrict[district].Select(lot => lot.ToVariant()).Where(lot => Equals(lot.district.item, district));

    /// <summary>Returns the lots of the district with this id. An id without a district returns the lots outside all districts.</summary>
    public IEnumerable<CitySlotInstanceData> GetSlots(int district) => GetSlots(districts.At(district).ToVariant());

    /// <summary>Returns the first lot for a building or decoration, or <see cref="SceneId.None"/>.</summary>
    public SceneId GetFirstSceneId(CitySlotData building) => GetSlots(building).FirstOrDefault()?.sceneId ?? SceneId.None;

    /// <summary>Returns whether the town has a lot for a building or decoration.</summary>
    public bool IsOnScene(CitySlotData building) => GetSlots(building).Any();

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
}
