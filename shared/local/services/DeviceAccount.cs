using Corvane.Contracts;

namespace Corvane;

/// <summary>
/// Accounts that a device has with itself, in place of those of social networks. They are the only ones that the game's
/// own server takes: it can't ask a network whether somebody really owns an account, and the ids of those are no secret.
/// Who knows one of these knows the device, and could log in as its player anyway.
/// </summary>
public static class DeviceAccount
{
    public static string GetId(string deviceId, SocialType type) => $"{deviceId}-{type}";

    internal static bool Is(TokenInfo token) =>
        token.Type.GetSocialType() is { } type && token.Token is { } id && id.EndsWith(GetId("", type), StringComparison.Ordinal) && id != GetId("", type);
}
