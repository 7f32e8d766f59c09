using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;
using MongoDB.Bson;

namespace Corvane;

/// <summary>
/// Keeps login tokens, receipts, signatures and device ids out of the logs. What stands in their place still tells
/// whether two of them are the same.
/// </summary>
public static class Secrets
{
    /// <summary>Bytes are those of a whole profile.</summary>
    static readonly string[] Names = ["token", "receipt", "signature", "deviceid", "device_id", "advertisingid", "advid", "authid", "password", "bytes"];

    /// <summary>Whether members of that name hold something that logs must not show.</summary>
    public static bool IsSecret(string member) => Names.Any(name => member.Contains(name, StringComparison.OrdinalIgnoreCase));

    [return: NotNullIfNotNull(nameof(value))]
    public static string? Mask(string? value) => string.IsNullOrEmpty(value)
        ? value
        : "#" + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(value)).AsSpan(0, 4));

    /// <summary>Masks every text under a secret name, at any depth.</summary>
    public static void Mask(BsonDocument document) => Mask(document, secret: false);

    static BsonValue Mask(BsonValue value, bool secret)
    {
        switch (value)
        {
            case BsonString text when secret:
                return Mask(text.Value);
            case BsonBinaryData data when secret:
                return Mask(Convert.ToHexStringLower(data.Bytes));
            case BsonArray array:
                for (int i = 0; i < array.Count; i++)
                    array[i] = Mask(array[i], secret);
                return array;
            case BsonDocument document:
                foreach (string name in document.Names.ToArray())
                    document[name] = Mask(document[name], secret || IsSecret(name));
                return document;
            default:
                return value;
        }
    }
}
