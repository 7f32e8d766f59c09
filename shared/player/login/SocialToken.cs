namespace Corvane;

/// <summary>A social account that is linked to the player's profile.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class SocialToken
{
    public SocialType type;
    public string? token;
}

public enum SocialType
{
    Facebook = 0,
    GoogleAuth = 1,
    AppleId = 2,
    GooglePlayGameServices = 3,
    AppleGameCenter = 4,
}
