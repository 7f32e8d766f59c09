namespace Corvane;

/// <summary>A vehicle or character that moves through the town.</summary>
public class MovableEntityData : GameItem
{
    public MovableMoveType moveType;
    public float speed = 0.5f;
    [NamedAfterRecord]
    public AssetReferenceGameObject view = new();
}
