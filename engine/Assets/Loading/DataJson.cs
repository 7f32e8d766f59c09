using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Engine;

/// <summary>How data in packs is written.</summary>
static class DataJson
{
    public static JsonSerializerOptions Options { get; } = new()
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
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { LetPartsNameTheirClass } },
    };

    /// <summary>Where a part may be one of several kinds, its "class" says which.</summary>
    static void LetPartsNameTheirClass(JsonTypeInfo info)
    {
        if (!info.Type.IsAbstract || !info.Type.IsSubclassOf(typeof(DataAsset)))
            return;
        info.PolymorphismOptions = new() { TypeDiscriminatorPropertyName = "class" };
        foreach (var kind in info.Type.Assembly.GetTypes().Where(type => !type.IsAbstract && type.IsSubclassOf(info.Type)))
            info.PolymorphismOptions.DerivedTypes.Add(new(kind, kind.Name));
    }
}
