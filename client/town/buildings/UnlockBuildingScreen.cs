using Corvane.Farm;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>The panel that offers to build a special building in the town, such as the market, or to buy farm land that contains a building.</summary>
public sealed class UnlockBuildingScreen : BuildingPlanScreen, IScreenSetup<UnlockBuildingScreen.Data>
{
    static readonly Lkey New = "New building";
    static readonly Lkey First = "This comes first";

    Data _data;

    /// <summary>What the panel offers.</summary>
    /// <param name="Entity">The building: a <see cref="BuildingEntityBehaviour"/> on the farm, or a <see cref="CityBuildingBehaviour"/> in the town.</param>
    /// <param name="requirement">The unmet requirements, of which the panel shows the first. Null if the player can accept the offer now.</param>
    /// <param name="cost">The price. If it is empty, the panel shows none.</param>
    /// <param name="duration">The construction time on the farm. Zero in the town, where <see cref="Duration"/> reads it from the profile.</param>
    public readonly record struct Data(EntityBehaviour Entity, Requirement? requirement, ItemStack[] cost, Duration duration)
    {
        /// <summary>Offers a building in the town. While a requirement is unmet, the panel shows neither its price nor its construction time.</summary>
        public Data(CityBuildingBehaviour building, Requirement? requirement)
            : this(building, requirement, requirement is null ? building.levelData.cost : [], Duration.Zero) { }

        public BuildingEntityBehaviour? building => Entity as BuildingEntityBehaviour;
        public CityBuildingBehaviour? cityBuilding => Entity as CityBuildingBehaviour;

        public LocationType Location => building != null ? LocationType.Farm : LocationType.City;

        /// <summary>The construction time that the panel shows, or zero for none. In the town, it depends on the player's current perks.</summary>
        public Duration Duration => cityBuilding != null && requirement is null ? cityBuilding.profileSlot.GetBuildDuration() : duration;
    }

    protected override Requirement? Missing => _data.requirement?.First();

    protected override ItemStack[] Cost => _data.cost;

    protected override LocationType Location => _data.Location;

    public Task Setup(Data data)
    {
        _data = data;
        if (data.cityBuilding is { } inTown)
            SetupCityBuilding(inTown);
        else if (data.building is { } onFarm)
            SetupFarmBuilding(onFarm);
        Refresh();
        return Task.CompletedTask;
    }

    protected override void Refresh() => Needs.Show(_data.requirement is null ? New : First, _data.Duration, Missing, Cost);

    void SetupCityBuilding(CityBuildingBehaviour building)
    {
        var data = building.slotData;
        data.sounds?.dialogEvent?.PlayOnceInDefault();
        ShowBuilding(building, data.caption, data.unlockCharacter, data.unlockDesc);
        Plan.Show(Icons.Image(building.GetViewForLevel(0).guid, BuildingPlan.PictureSize), building.GetNextGains());
    }

    void SetupFarmBuilding(BuildingEntityBehaviour building)
    {
        var data = (BuildingData)building.Data;
        data.sounds?.dialogEvent?.PlayOnceInDefault();
        ShowBuilding(building, data.caption, data.unlockCharacter, data.unlockDesc);
        Plan.Show(CreatePicture(building), gains: []);
    }

    /// <summary>Creates the picture of a farm building. A pen is mirrored and contains an animal, because an empty pen looks like any fence.</summary>
    static UIComponent CreatePicture(BuildingEntityBehaviour building)
    {
        if (building is not AnimalsEntityBehaviour pen)
            return Icons.Image(building.Data.view.guid, BuildingPlan.PictureSize);
        var picture = new EntityImage { scaleHeight = true, Rect = { Size = new(BuildingPlan.PictureSize, 310) } };
        picture.Set(building.Data.view, new PictureChange("with an animal", async view =>
        {
            view.AddChild(await pen.Kind.CreateSample());
            view.Scale = new(-1, 1, 1);
        }));
        return picture;
    }
}
