using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>A pack's entry that names a builder and gives it data.</summary>
sealed class TemplateEntry(string template, JsonElement? data) : Asset
{
    static readonly JsonSerializerOptions Format = new()
    {
        PropertyNameCaseInsensitive = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        // A misspelled name would else leave its default standing, unseen.
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        IncludeFields = true,
        Converters = { new JsonStringEnumConverter() },
    };

    sealed record Entry(string Template, JsonElement? Data = null);

    public string Template => template;
    public bool HasData => data != null;

    public static TemplateEntry Read(Stream stream)
    {
        var entry = JsonSerializer.Deserialize<Entry>(stream, Format) ?? throw new JsonException("The entry is empty.");
        return new(entry.Template, entry.Data);
    }

    /// <summary>The data as the record that the builder takes.</summary>
    public object DataAs(Type record)
    {
        try
        {
            return (data ?? JsonSerializer.SerializeToElement(new { })).Deserialize(record, Format)!;
        }
        catch (JsonException exception)
        {
            throw new AssetException(Name, $"its data doesn't fit the {record.Name} of template '{template}': {exception.Message}", exception);
        }
    }
}
