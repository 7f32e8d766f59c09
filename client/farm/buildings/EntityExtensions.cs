using Corvane.Streets;
using Corvane.Town;

namespace Corvane.Farm;

/// <summary>Creates the entities of the farm and the town. EntityExtensions.Grid.cs marks the cells that they cover.</summary>
public static partial class EntityExtensions
{
    /// <summary>Creates an entity of the class that belongs to a record. The caller adds the entity to a scene.</summary>
    public static PlayerEntityBehaviour CreateEntity(PlayerEntityData data)
    {
        PlayerEntityBehaviour entity = data switch
        {
            ManufactureData => new ManufactureEntityBehaviour(),
            DecorData => new FarmDecorEntityBehaviour(),
            ProductionBuildingData { recipes: FarmRecipesData } => new FarmEntityBehaviour(),
            ProductionBuildingData { recipes: TreeRecipesData } => new TreeEntityBehaviour(),
            ProductionBuildingData { recipes: AnimalsRecipesData } => new AnimalsEntityBehaviour(),
            ProductionBuildingData { recipes: FactoryRecipesData } => new FactoryEntityBehaviour(),
            // The record of the barn has no type of its own.
            _ when data.Equals(GlobalConfigs.Instance.entities.barn) => new BarnEntityBehaviour(),
            _ => new BuildingEntityBehaviour(),
        };
        entity.Init(data);
        return entity;
    }

    /// <inheritdoc cref="CreateEntity(PlayerEntityData)"/>
    public static MovableEntityBehaviour CreateEntity(MovableEntityData data)
    {
        MovableEntityBehaviour movable = data switch
        {
            // The records of the dog and the scooter have no types of their own.
            _ when data == FarmDogData.Instance.dogEntityData => new FarmDogEntityBehaviour(),
            CharacterData => new CharacterBehaviour(),
            { moveType: MovableMoveType.Pedestrian } => new RandomCitizenBehaviour(),
            _ when data == GlobalConfigs.Instance.movables.vespa => new VespaBehaviour(),
            _ => new RandomTrafficBehaviour(),
        };
        movable.Init(data);
        return movable;
    }
}
