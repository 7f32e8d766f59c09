using System.Text.Json;

namespace Corvane;

/// <summary>Writes files with the data of the bundle system itself, such as the asset list.</summary>
public static class ManifestFile
{
    public const string Ending = ".manifest.json";

    static readonly JsonSerializerOptions Options = new() { IncludeFields = true, IgnoreReadOnlyProperties = true };

    sealed record Entry<T>(string Class, T Data);

    public static byte[] Write<T>(T data) where T : DataAsset => JsonSerializer.SerializeToUtf8Bytes(new Entry<T>(typeof(T).Name, data), Options);
}
