namespace Corvane;

/// <summary>An object that the configuration places on a map.</summary>
public class SceneObjectData
{
    public int x;
    public int y;
    public bool flip;
    public PlayerEntityData entityData = null!;
}
