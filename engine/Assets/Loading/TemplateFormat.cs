namespace Engine;

/// <summary>Loads a <see cref="TemplateEntry"/>. Files for scenes have their own extension, so that the scenes of a pack can be listed.</summary>
sealed class TemplateFormat(string ending) : AssetFormat(ending, typeof(TemplateEntry))
{
    protected override IReadOnlyList<Asset> Read(AssetFile file, Stream stream)
    {
        var entry = TemplateEntry.Read(stream);
        entry.Name = file.Name;
        return [entry];
    }
}
