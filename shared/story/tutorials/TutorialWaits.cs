using Corvane.Modules;

namespace Corvane;

/// <summary>Finds the waiting times that are ended with a speed-up during a tutorial.</summary>
static class TutorialWaits
{
    /// <summary>Returns the end of each waiting time. Contains <see cref="Timestamp.Null"/> where the player isn't waiting for anything.</summary>
    public static IEnumerable<Timestamp> GetEnds(TutorialId id)
    {
        var farm = GlobalConfigs.Instance.entities;
        return id switch
        {
            TutorialId.FirstStartCowshed => Recipes.InstanceReadonly.GetAllRecipeHosts(farm.cowshed).OfType<RecipeHostAnimals>()
                .SelectMany(shed => shed.slots.Select(shed.GetFinishTime)),
            TutorialId.FirstStartBakery => GetProductionEnds(farm.bakery),
            // At its end, this tutorial ripens the apples on the player's first tree.
            TutorialId.FirstStartOrder => GetProductionEnds(farm.appleTree),
            TutorialId.Cargoport => (Cargoport.InstanceReadonly.ships ?? []).OfType<CargoportShip>().Select(ship => ship.finishTime),
            TutorialId.Hydroplane => (Hydroplanes.InstanceReadonly.planes ?? []).OfType<Hydroplanes.Plane>().Select(plane => plane.finishTime),
            // Other tutorials are about the construction of buildings in the town, which the configuration names.
            _ => TutorialData.Instance.GetBuildings(id).Select(GetConstructionEnd),
        };
    }

    static IEnumerable<Timestamp> GetProductionEnds(BuildingData building) =>
        Recipes.InstanceReadonly.GetAllRecipeHosts(building).Select(host => host.FinishTime);

    static Timestamp GetConstructionEnd(CityBuildingSlotData building) =>
        PlayerCity.InstanceReadonly.slots.GetBuilding(building, out _)?.stepTime ?? Timestamp.Null;
}
