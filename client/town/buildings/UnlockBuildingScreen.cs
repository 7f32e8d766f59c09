using Corvane.Farm;
using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The panel that offers to build a special building in the town, such as the market, or to buy farm land that contains a building.</summary>
public sealed class UnlockBuildingScreen : BuildingPlanScreen, IScreenSetup<UnlockBuildingScreen.Data>
{
    static readonly Lkey New = "New building", First = "This comes first";

    Data _data;

    /// <summary>What the panel offers: farm land with a building, or a building in the town. The other one of the two buildings is null.</summary>
    /// <param name="requirement">The unmet requirements, of which the panel shows the first. Null if the player can accept the offer now.</param>
    /// <param name="cost">The price. If it is empty, the panel shows none.</param>
    /// <param name="duration">How long it takes to clear the land. Zero in the town. The panel shows <see cref="Duration"/>, which is correct for both.</param>
    public readonly record struct Data(
        BuildingEntityBehaviour? building, CityBuildingBehaviour? cityBuilding, Requirement? requirement, ItemStack[] cost, Duration duration)
    {
        public Data(BuildingEntityBehaviour building, Requirement? requirement, ItemStack[] cost, Duration duration)
            : this(building, cityBuilding: null, requirement, cost, duration) { }

        /// <summary>Offers a building in the town. While a requirement is unmet, the panel shows neither its price nor its construction time.</summary>
        public Data(CityBuildingBehaviour cityBuilding, Requirement? requirement)
            : this(building: null, cityBuilding, requirement, requirement is null ? cityBuilding.levelData.cost : [], Duration.Zero) { }

        public LocationType Location => building != null ? LocationType.Farm : LocationType.City;

        /// <summary>The time that the panel shows, or zero for none. In the town, it depends on the player's current perks.</summary>
        public Duration Duration => cityBuilding != null && requirement is null ? cityBuilding.profileSlot.GetBuildDuration() : duration;
    }

    protected override Requirement? Missing => _data.requirement?.First();
    protected override ItemStack[] Cost => _data.cost;
    protected override LocationType Location => _data.Location;

    public Task Setup(Data data)
    {
        _data = data;
        if (data.building is { } onFarm)
            SetupFarmBuilding(onFarm);
        else if (data.cityBuilding is { } inTown)
            SetupCityBuilding(inTown);
        Refresh();
        return Task.CompletedTask;
    }

    protected override void Refresh() => Needs.Show(_data.requirement is null ? New : First, _data.Duration, Missing, Cost);

    void SetupCityBuilding(CityBuildingBehaviour building)
    {
        var data = building.slotData;
        ShowBuilding(building, data.sounds, data.caption, data.unlockCharacter, data.unlockDesc);
        Plan.Show(Icons.Image(building.GetViewForLevel(0).guid, BuildingPlan.PictureSize), building.GetNextGains());
    }

    void SetupFarmBuilding(BuildingEntityBehaviour building)
    {
        var data = (BuildingData)building.Data;
        ShowBuilding(building, data.sounds, data.caption, data.unlockCharacter, data.unlockDesc);
        Plan.Show(building is AnimalsEntityBehaviour pen ? CreatePenPicture(pen) : Icons.Image(data.view.guid, BuildingPlan.PictureSize), gains: []);
    }

    /// <summary>Creates the picture of a pen. It contains an animal, because an empty pen looks like any fence.</summary>
    static EntityImage CreatePenPicture(AnimalsEntityBehaviour pen)
    {
        var picture = new EntityImage { scaleHeight = true }.Sized(BuildingPlan.PictureSize, height: 310);
        picture.Set(pen.Data.view, new PictureChange(Name: "with an animal", pen.Kind.AddSample));
        return picture;
    }
}
