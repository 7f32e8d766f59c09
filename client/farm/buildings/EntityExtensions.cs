using Corvane.Streets;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Farm;

public static class EntityExtensions
{
    /// <summary>The behaviour that goes with a kind of entity. It isn't in a scene yet.</summary>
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
        /// <summary>The cells of the farm that it covers from its position on.</summary>
        public RectInt GetRectInt(float sizeX, float sizeY)
        {
            var corner = MathUtils.Round(entity.position);
            return new(corner.x, corner.y, (int)sizeX, (int)sizeY);
        }

        /// <summary>Changes the cells that it covers. Elsewhere than on the farm there are none, also for what an old profile has beyond its edge.</summary>
        public void ForEachCell(float sizeX, float sizeY, HomeSceneGrid.CellAction action)
        {
            if (HomeSceneGrid.Get(entity.Scene) is not { } grid)
                return;
            foreach (var cell in entity.GetRectInt(sizeX, sizeY).Cells)
                if (grid.InGrid(cell))
                    action(ref grid[cell]);
            grid.Occupied.Raise();
        }

        /// <summary>Its cells are taken, and marked as the flags say.</summary>
        public void AddToHomeGrid(float sizeX, float sizeY, HomeSceneGrid.Flags flags = 0) =>
            entity.ForEachCell(sizeX, sizeY, (ref cell) => cell.Add(entity, flags));

        /// <summary>Its cells are free again, and lose the flags.</summary>
        public void RemoveFromHomeGrid(float sizeX, float sizeY, HomeSceneGrid.Flags flags = 0) =>
            entity.ForEachCell(sizeX, sizeY, (ref cell) => cell.Remove(entity, flags));
    }

    /// <summary>What somebody on the farm says when they are spoken to.</summary>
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
