namespace Corvane;

/// <summary>A profile picture that players can choose.</summary>
[ItemStackType(StackType.AvatarItem, ResourceType.Avatar)]
public class AvatarData : GameItem
{
    [NamedAfterRecord]
    public AssetReferenceSprite AvatarAsset = new();

    /// <summary>Whether the picture shows only a face. Otherwise, it shows a person's head and chest.</summary>
    public bool isFaceOnly;

    public AssetReferenceSprite GetAvatar() => AvatarAsset;
}
