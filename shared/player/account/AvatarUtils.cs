namespace Corvane;

/// <summary>The picture that stands for a player.</summary>
public static class AvatarUtils
{
    public static AssetReferenceSprite? GetAvatar(ItemId avatar) => GameData.As<AvatarData>(avatar)?.GetAvatar();

    /// <summary>One of the pictures that everybody has: always the same for the same player.</summary>
    public static AssetReferenceSprite? GetFakeAvatar(string playerId)
    {
        var avatars = GlobalConfigs.Instance.defaultAvatars;
        return avatars.Length == 0 ? null : avatars[TextHash.Of(playerId) % avatars.Length].avatar.GetAvatar();
    }

    public static AssetReferenceSprite? GetAvatarOrFake(ItemId avatar, string playerId) =>
        avatar == ItemId.None ? GetFakeAvatar(playerId) : GetAvatar(avatar);
}
