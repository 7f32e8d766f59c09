namespace Corvane;

/// <summary>Something that drives or walks through the city.</summary>
public class MovableEntityData : GameItem
{
    public MovableMoveType moveType;
    public float speed = 0.5f;
    [NamedAfterRecord]
    public AssetReferenceGameObject view = new();
}
