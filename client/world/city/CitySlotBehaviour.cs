using Corvane.Modules;

namespace Corvane;

/// <summary>A place of the town, with what the player has built on it.</summary>
public sealed class CitySlotBehaviour : EntityBehaviour
{
    readonly CitySlotInstanceData _place;

    public CitySlotBehaviour(CitySlotInstanceData place)
    {
        _place = place;
        var position = place.position.value;
        Position = new(position.X, position.Z);
    }

    public PlayerCitySlot? Slot => PlayerCity.InstanceReadonly.slots[_place.sceneId];

    /// <summary>Shows the level that is built; before it, a fenced lot.</summary>
    public async Task UpdateView()
    {
        if (FindView() is { } view)
            await ReplaceView(view);
    }

    string? FindView()
    {
        // What stands there from the start is seen before its district opens.
        if (_place.DistrictId > PlayerCity.InstanceReadonly.lastDistrict)
            return _place.initialLevel > 0 ? _place.SlotData?.mainView.guid : null;
        return Slot switch
        {
            PlayerCitySlotBuilding { IsBuilt: true } building => LevelView(building) ?? building.data!.mainView.guid,
            { IsBuilt: true } slot => slot.data!.mainView.guid,
            PlayerCitySlotBuilding => LotView,
            _ => null,
        };
    }

    string? LotView
    {
        get
        {
            var place = LandData.Instance.places.FirstOrDefault(place => place.place == _place.sceneId);
            return place == null ? null : $"lot{MathF.Round(place.width)}";
        }
    }

    static string? LevelView(PlayerCitySlotBuilding building) =>
        building.data!.levels[building.level - 1].levelView.guid is { Length: > 0 } view ? view : null;
}
