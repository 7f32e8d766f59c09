namespace Engine;

/// <summary>An entry that names a builder. A scene's entry has an ending of its own, so that a pack can tell what scenes it holds.</summary>
sealed class TemplateFormat(string ending) : AssetFormat(ending, typeof(TemplateEntry))
{
    protected override IReadOnlyList<Asset> Read(AssetFile file, Stream stream)
    {
        var entry = TemplateEntry.Read(stream);
        entry.Name = file.Name;
        return [entry];
    }
}
