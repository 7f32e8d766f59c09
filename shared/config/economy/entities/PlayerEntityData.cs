namespace Corvane;

/// <summary>Something that the player places on the farm.</summary>
public class PlayerEntityData : EntityData
{
    public SoundEntityData? sounds;

    public virtual bool IsCityEntity => false;

    /// <summary>What holds for the copy with that index; -1 asks for the next copy that the player may buy.</summary>
    public virtual EntityPerInstanceData GetPerInstanceData(int index) => EntityPerInstanceData.Empty;
}
