using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;
using MongoDB.Bson;

namespace Corvane;

/// <summary>Keeps login tokens, receipts, signatures and device ids out of logs.</summary>
/// <remarks>Each secret is replaced by a short hash, so that equal secrets can still be recognized.</remarks>
public static class Secrets
{
    /// <summary>A member is secret if its name contains one of these texts. Members with "bytes" contain a whole profile.</summary>
    static readonly string[] Names = ["token", "receipt", "signature", "deviceid", "device_id", "advertisingid", "advid", "authid", "password", "bytes"];

    /// <summary>Returns whether a member with this name may contain a secret, which logs must not show.</summary>
    public static bool IsSecret(string member) => Names.Any(name => member.Contains(name, StringComparison.OrdinalIgnoreCase));

    [return: NotNullIfNotNull(nameof(value))]
    public static string? Mask(string? value) => string.IsNullOrEmpty(value)
        ? value
        : "#" + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(value)).AsSpan(0, 4));

    /// <summary>Masks all texts and binary data in members with secret names, at any depth.</summary>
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
