using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;

namespace Corvane;

/// <summary>
/// Keeps login tokens, receipts, signatures and device ids out of the logs. What stands in their place still tells
/// whether two of them are the same.
/// </summary>
public static class Secrets
{
    static readonly string[] Names = ["token", "receipt", "signature", "deviceid", "device_id", "advertisingid", "password"];

    /// <summary>Whether members of that name hold something that logs must not show.</summary>
    public static bool IsSecret(string member) => Names.Any(name => member.Contains(name, StringComparison.OrdinalIgnoreCase));

    [return: NotNullIfNotNull(nameof(value))]
    public static string? Mask(string? value) => string.IsNullOrEmpty(value)
        ? value
        : "#" + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(value)).AsSpan(0, 4));
}
