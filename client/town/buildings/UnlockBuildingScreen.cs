using Corvane.Farm;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>The panel that offers to build a special building in the town, such as the market, or to buy farm land that contains a building.</summary>
public sealed class UnlockBuildingScreen : BuildingPlanScreen, IScreenSetup<UnlockBuildingScreen.Data>
{
    static readonly Lkey New = "New building", First = "This comes first";

    Data _data;

    /// <summary>What the panel offers: a building in the town, or farm land that contains a building.</summary>
    /// <param name="requirement">The unmet requirements, of which the panel shows the first. Null if the player can accept the offer now.</param>
    /// <param name="cost">The price. If it is empty, the panel shows none.</param>
    public readonly record struct Data(EntityBehaviour building, Requirement? requirement, ItemStack[] cost)
    {
        /// <summary>How long it takes to clear the farm land. Zero in the town.</summary>
        readonly Duration _clearingTime;

        /// <summary>Offers farm land that contains a building. The duration is the time for clearing the land.</summary>
        public Data(BuildingEntityBehaviour building, Requirement? requirement, ItemStack[] cost, Duration duration)
            : this(building, requirement, cost) => _clearingTime = duration;

        /// <summary>Offers a building in the town. While a requirement is unmet, the panel shows neither its price nor its construction time.</summary>
        public Data(CityBuildingBehaviour cityBuilding, Requirement? requirement)
            : this(cityBuilding, requirement, requirement is null ? cityBuilding.levelData.cost : []) { }

        public LocationType Location => building is CityBuildingBehaviour ? LocationType.City : LocationType.Farm;

        /// <summary>The time that the panel shows, or zero for none. In the town, it depends on the player's current perks.</summary>
        public Duration Duration => building is CityBuildingBehaviour inTown && requirement is null ? inTown.profileSlot.GetBuildDuration() : _clearingTime;
    }

    protected override Requirement? Missing => _data.requirement?.First();
    protected override ItemStack[] Cost => _data.cost;
    protected override LocationType Location => _data.Location;

    public Task Setup(Data data)
    {
        _data = data;
        if (data.building is CityBuildingBehaviour inTown)
            SetupCityBuilding(inTown);
        else
            SetupFarmBuilding((BuildingEntityBehaviour)data.building);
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
