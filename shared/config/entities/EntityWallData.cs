namespace Corvane;

/// <summary>The look of a construction wall.</summary>
public class EntityWallData : GameItem
{
    public float width;
    public float height;
    public float uvshift;
    public AssetReferenceMaterial material = new();
}
