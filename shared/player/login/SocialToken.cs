namespace Corvane;

/// <summary>A social account of the player.</summary>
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
