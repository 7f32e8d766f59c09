namespace Corvane;

/// <summary>Finds the avatar pictures of players.</summary>
public static class AvatarUtils
{
    public static AssetReferenceSprite? GetAvatar(ItemId avatar) => GameData.As<AvatarData>(avatar)?.GetAvatar();

    /// <summary>Returns one of the default avatars, always the same one for the same player. Null if there are no default avatars.</summary>
    public static AssetReferenceSprite? GetFakeAvatar(string playerId)
    {
        var avatars = GlobalConfigs.Instance.defaultAvatars;
        return avatars.Length == 0 ? null : avatars[TextHash.Of(playerId) % avatars.Length].avatar.GetAvatar();
    }

    public static AssetReferenceSprite? GetAvatarOrFake(ItemId avatar, string playerId) =>
        avatar == ItemId.None ? GetFakeAvatar(playerId) : GetAvatar(avatar);
}
