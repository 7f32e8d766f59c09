using Corvane.Contracts;

namespace Corvane;

/// <summary>The accounts and devices that can open a profile, as reported to analytics.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class AnalyticsTokenInfo
{
    public List<AccountInfo> Accounts = [];
    public List<string?> Devices = [];

    public static string SerializeToString(IEnumerable<TokenInfo> tokens)
    {
        var info = new AnalyticsTokenInfo();
        foreach (var token in tokens)
            if (token.Type == AuthPlatform.Device)
                info.Devices.Add(token.Token);
            else
                info.Accounts.Add(new() { type = token.Type.ToString(), token = token.Token });
        return Serialization.SerializeToString(info);
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class AccountInfo
    {
        public string? type;
        public string? token;
    }
}
