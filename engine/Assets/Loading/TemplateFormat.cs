namespace Engine;

sealed class TemplateFormat() : AssetFormat(".template.json", typeof(TemplateEntry))
{
    protected override IReadOnlyList<Asset> Read(AssetFile file, Stream stream)
    {
        var entry = TemplateEntry.Read(stream);
        entry.Name = file.Name;
        return [entry];
    }
}
