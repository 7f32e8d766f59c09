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

    /// <summary>A building on the farm or in the town, and the conditions for building it. The other building is null.</summary>
    /// <remarks>The construction time is only needed for the farm. In the town, it is read from the profile.</remarks>
    public readonly record struct Data(
        BuildingEntityBehaviour? building, CityBuildingBehaviour? cityBuilding, Requirement? requirement, ItemStack[]? cost, Duration duration)
    {
        public Data(CityBuildingBehaviour building, Requirement? requirement)
            : this(null, building, requirement, requirement is null ? building.levelData.cost : null, Duration.Zero) { }

        public Data(BuildingEntityBehaviour building, Requirement? requirement, ItemStack[] cost, Duration duration)
            : this(building, null, requirement, cost, duration) { }

        public EntityBehaviour Entity => (EntityBehaviour?)building ?? cityBuilding!;

        public LocationType Location => building != null ? LocationType.Farm : LocationType.City;

        /// <summary>The construction time, with the player's current perks.</summary>
        public Duration Duration => cityBuilding != null && requirement is null ? cityBuilding.profileSlot.GetBuildDuration() : duration;
    }

    protected override Requirement? Missing => _data.requirement?.First();

    protected override ItemStack[] Cost => _data.cost ?? [];

    protected override LocationType Location => _data.Location;

    public Task Setup(Data data)
    {
        _data = data;
        if (data.cityBuilding is { } inTown)
        {
            var building = inTown.slotData;
            building.sounds?.dialogEvent?.PlayOnceInDefault();
            ShowBuilding(inTown, building.caption, building.unlockCharacter, building.unlockDesc);
            ShowPlan(Icons.Image(inTown.GetViewForLevel(0).guid, PictureSize), inTown.GetNextGains());
        }
        else
        {
            var onFarm = (BuildingData)data.building!.Data;
            onFarm.sounds?.dialogEvent?.PlayOnceInDefault();
            ShowBuilding(data.building, onFarm.caption, onFarm.unlockCharacter, onFarm.unlockDesc);
            ShowPlan(CreatePicture(data.building), []);
        }
        Refresh();
        return Task.CompletedTask;
    }

    protected override void Refresh() => Needs.Show(_data.requirement is null ? New : First, _data.Duration, Missing, Cost);

    /// <summary>Creates the picture of a farm building. It contains an animal if the building is a pen, because an empty pen looks like any fence.</summary>
    static UIComponent CreatePicture(BuildingEntityBehaviour building)
    {
        if (building is not AnimalsEntityBehaviour pen)
            return Icons.Image(building.Data.view.guid, PictureSize);
        var picture = new EntityImage { scaleHeight = true, Rect = { Size = new(PictureSize, 310) } };
        picture.Set(building.Data.view, new PictureChange("with an animal", async view =>
        {
            view.AddChild(await pen.CreateSample());
            view.Scale = new(-1, 1, 1);
        }));
        return picture;
    }
}
