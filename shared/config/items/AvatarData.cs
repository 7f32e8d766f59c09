namespace Corvane;

/// <summary>A picture that a player may wear.</summary>
[ItemStackType(StackType.AvatarItem, ResourceType.Avatar)]
public class AvatarData : GameItem
{
    [NamedAfterRecord]
    public AssetReferenceSprite AvatarAsset = new();

    public AssetReferenceSprite GetAvatar() => AvatarAsset;
}
