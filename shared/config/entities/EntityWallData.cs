namespace Corvane;

/// <summary>The size and material of the wall around a building site.</summary>
public class EntityWallData : GameItem
{
    public float width;
    public float height;
    public float uvshift;
    public AssetReferenceMaterial material = new();
}
