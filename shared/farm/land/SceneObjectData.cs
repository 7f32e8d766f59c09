namespace Corvane;

/// <summary>Something that stands on a map from the start.</summary>
public class SceneObjectData
{
    public int x;
    public int y;
    public bool flip;
    public PlayerEntityData entityData = null!;
}
