using System.Text.Json;

namespace Engine;

/// <summary>An entry in a pack: the name of a <see cref="Engine.Template"/>, and the data with which the template builds an object.</summary>
sealed class TemplateEntry(string template, JsonElement? data) : ObjectTemplate
{
    sealed record Entry(string Template, JsonElement? Data = null);

    public string Template => template;
    public bool HasData => data != null;

    public static TemplateEntry Read(Stream stream)
    {
        var entry = JsonSerializer.Deserialize<Entry>(stream, DataJson.Options) ?? throw new JsonException("The entry is empty.");
        return new(entry.Template, entry.Data);
    }

    public override Task<SceneObject> BuildAsync() => App.Assets.Builder(this).Build(this);

    /// <summary>Returns the entry's data as an object of the type that the builder needs.</summary>
    public object DataAs(Type record)
    {
        try
        {
            return (data ?? JsonSerializer.SerializeToElement(new { })).Deserialize(record, DataJson.Options)!;
        }
        catch (JsonException exception)
        {
            throw new AssetException(Name, $"its data doesn't fit the {record.Name} of template '{template}': {exception.Message}", exception);
        }
    }
}
