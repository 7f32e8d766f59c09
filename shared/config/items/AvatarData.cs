namespace Corvane;

/// <summary>A picture that a player may wear.</summary>
[ItemStackType(StackType.AvatarItem, ResourceType.Avatar)]
public class AvatarData : GameItem
{
    [NamedAfterRecord]
    public AssetReferenceSprite AvatarAsset = new();

    /// <summary>Has no shoulders, and stands free in its frame.</summary>
    public bool isFaceOnly;

    public AssetReferenceSprite GetAvatar() => AvatarAsset;
}
