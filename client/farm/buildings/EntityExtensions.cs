using Corvane.Streets;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Creates the entities of the farm and the town, and marks the farm cells that they cover.</summary>
public static class EntityExtensions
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

    // The sizes are whole numbers of cells along the x and y axes, as the entity stands: if it is turned by 90 degrees, the caller exchanges them.
    // They are floats because the records store them so.
    extension(EntityBehaviour entity)
    {
        /// <summary>Returns the farm cells that the entity covers.</summary>
        public RectInt GetRectInt(float sizeX, float sizeY)
        {
            var corner = MathUtils.Round(entity.position);
            return new(corner.x, corner.y, (int)sizeX, (int)sizeY);
        }

        /// <summary>Changes each farm cell that the entity covers. Skips cells outside the grid.</summary>
        public void ForEachCell(float sizeX, float sizeY, HomeSceneGrid.CellAction action)
        {
            if (HomeSceneGrid.Get(entity.Scene) is not { } grid)
                return;
            foreach (var cell in entity.GetRectInt(sizeX, sizeY).Cells)
                if (grid.InGrid(cell))
                    action(ref grid[cell]);
            grid.Occupied.Raise();
        }

        /// <summary>Marks the entity's cells as occupied, and adds flags to them.</summary>
        public void AddToHomeGrid(float sizeX, float sizeY, HomeSceneGrid.Flags flags = 0) =>
            entity.ForEachCell(sizeX, sizeY, (ref cell) => cell.Add(entity, flags));

        /// <summary>Undoes <see cref="AddToHomeGrid"/>.</summary>
        public void RemoveFromHomeGrid(float sizeX, float sizeY, HomeSceneGrid.Flags flags = 0) =>
            entity.ForEachCell(sizeX, sizeY, (ref cell) => cell.Remove(entity, flags));
    }
}
