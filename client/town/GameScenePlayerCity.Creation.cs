using Corvane.Events;
using Corvane.Games;
using Corvane.Trade;

namespace Corvane.Town;

// Creates the districts and their lots when the scene loads.
public sealed partial class GameScenePlayerCity
{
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
        // The first district comes first, because the start of a new player waits for its buildings. If a lot fails, the others still appear.
        var slots = _slotById.Values.OrderBy(slot => slot.District.Id).Select(slot => Guard.RunAsync(() => slot.Spawn(Scene), slot));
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
}
