using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Engine;

/// <summary>The JSON options for data in packs.</summary>
static class DataJson
{
    public static JsonSerializerOptions Options { get; } = new()
    {
        PropertyNameCaseInsensitive = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        // Without this option, a misspelled name would go unnoticed, and the field would keep its default value.
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        IncludeFields = true,
        Converters = { new JsonStringEnumConverter() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { LetPartsNameTheirClass } },
    };

    /// <summary>Makes the JSON property "class" select the subclass to create for fields whose type is an abstract <see cref="DataAsset"/>.</summary>
    static void LetPartsNameTheirClass(JsonTypeInfo info)
    {
        if (!info.Type.IsAbstract || !info.Type.IsSubclassOf(typeof(DataAsset)))
            return;
        info.PolymorphismOptions = new() { TypeDiscriminatorPropertyName = "class" };
        foreach (var kind in info.Type.Assembly.GetTypes().Where(type => !type.IsAbstract && type.IsSubclassOf(info.Type)))
            info.PolymorphismOptions.DerivedTypes.Add(new(kind, kind.Name));
    }
}
