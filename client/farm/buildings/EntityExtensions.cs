using Corvane.Streets;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Farm;

public static class EntityExtensions
{
    /// <summary>Creates an entity of the class that belongs to a record. The caller adds the entity to a scene.</summary>
    public static PlayerEntityBehaviour CreateEntity(PlayerEntityData data)
    {
        PlayerEntityBehaviour entity = data switch
        {
            ManufactureData => new ManufactureEntityBehaviour(),
            DecorData => new FarmDecorEntityBehaviour(),
            ProductionBuildingData building => building.recipes switch
            {
                FarmRecipesData => new FarmEntityBehaviour(),
                TreeRecipesData => new TreeEntityBehaviour(),
                AnimalsRecipesData => new AnimalsEntityBehaviour(),
                FactoryRecipesData => new FactoryEntityBehaviour(),
                _ => new BuildingEntityBehaviour(),
            },
            _ when data.Equals(GlobalConfigs.Instance.entities.barn) => new BarnEntityBehaviour(),
            _ => new BuildingEntityBehaviour(),
        };
        entity.Init(data);
        return entity;
    }

    extension(EntityBehaviour entity)
    {
        /// <summary>Returns the farm cells that the entity covers.</summary>
        /// <param name="sizeX">The size of the entity along the x axis, in cells. If the entity is rotated, the caller swaps both sizes.</param>
        public RectInt GetRectInt(float sizeX, float sizeY)
        {
            var corner = MathUtils.Round(entity.position);
            return new(corner.x, corner.y, (int)sizeX, (int)sizeY);
        }

        /// <summary>Runs an action for each farm cell that the entity covers, for example to mark the cell as occupied. Skips cells outside the grid.</summary>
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

        public void RemoveFromHomeGrid(float sizeX, float sizeY, HomeSceneGrid.Flags flags = 0) =>
            entity.ForEachCell(sizeX, sizeY, (ref cell) => cell.Remove(entity, flags));
    }

    public static void PlayDialogSound(this PlayerEntityBehaviour? entity)
    {
        if (entity.Alive() is { } speaker)
            speaker.Data.sounds?.dialogEvent.PlayEntityInDefault(speaker);
    }

    /// <inheritdoc cref="CreateEntity(PlayerEntityData)"/>
    public static MovableEntityBehaviour CreateEntity(MovableEntityData data)
    {
        MovableEntityBehaviour movable = data switch
        {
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
