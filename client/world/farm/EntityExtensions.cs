/*
 * Picks the behaviour for an entity's data: first by the type of the data, then, for production
 * buildings, by the type of their recipes. The caller still has to add the result to the scene and
 * spawn it.
 */
namespace Corvane;

public static class EntityExtensions
{
    /// <summary>The behaviour that goes with a kind of entity.</summary>
    public static PlayerEntityBehaviour CreateEntity(PlayerEntityData data) => data switch
    {
        ManufactureData => new ManufactureEntityBehaviour(),
        ProductionBuildingData building => building.recipes switch
        {
            FarmRecipesData => new FarmEntityBehaviour(),
            TreeRecipesData => new TreeEntityBehaviour(),
            AnimalsRecipesData => new AnimalsEntityBehaviour(),
            FactoryRecipesData => new FactoryEntityBehaviour(),
            _ => new BuildingEntityBehaviour(),
        },
        _ => new BuildingEntityBehaviour(),
    };
}
