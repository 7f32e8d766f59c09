namespace Corvane;

/// <summary>An object that the player places in the town.</summary>
public class PlayerCityEntityData : PlayerEntityData
{
    public EntityPerInstanceData perInstanceData = new();

    public override bool IsCityEntity => true;

    public override Type objectType => typeof(PlayerCityEntity);

    public override EntityPerInstanceData GetPerInstanceData(int index) => perInstanceData;
}
