using Corvane.Streets;
using Corvane.Town;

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
            _ => new BuildingEntityBehaviour(),
        };
        entity.Init(data);
        return entity;
    }

    /// <summary>What somebody on the farm says when he is spoken to.</summary>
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
