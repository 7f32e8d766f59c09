using Corvane.Contracts;

namespace Corvane;

/// <summary>Accounts that only exist on one device. They replace the accounts of social networks.</summary>
/// <remarks>
/// The local server accepts no accounts of social networks: it can't ask a network who owns an account, and the ids
/// of these accounts are public. The id of a device account contains the device's id and is as secret as that.
/// </remarks>
public static class DeviceAccount
{
    public static string GetId(string deviceId, SocialType type) => $"{deviceId}-{type}";

    internal static bool Is(TokenInfo token) =>
        token.Type.GetSocialType() is { } type && token.Token is { } id && id.EndsWith(GetId("", type), StringComparison.Ordinal) && id != GetId("", type);
}
