using System.Globalization;

namespace Corvane;

/// <summary>Tables and texts name an item by the 8 digits of its id. Stored maps with ids for keys use plain numbers.</summary>
public sealed class ItemIdConverter : StringConverter<ItemId>
{
    public override string To(ItemId value) => value.ToKeyString();

    public override ItemId From(string? text) => text!.ToItemId();
}

public sealed class FileIdConverter : StringConverter<FileId>
{
    public override string To(FileId value) => ((int)value).ToString(CultureInfo.InvariantCulture);

    public override FileId From(string? text) => (FileId)int.Parse(text!, CultureInfo.InvariantCulture);
}

public sealed class SceneIdConverter : StringConverter<SceneId>
{
    public override string To(SceneId value) => ((int)value).ToString(CultureInfo.InvariantCulture);

    public override SceneId From(string? text) => (SceneId)int.Parse(text!, CultureInfo.InvariantCulture);
}

/// <summary>Ids with the highest bit set are written as negative numbers.</summary>
public sealed class ExperimentConverter : StringConverter<ExperimentId>
{
    public override string To(ExperimentId value) => ((long)value).ToString(CultureInfo.InvariantCulture);

    public override ExperimentId From(string? text) => (ExperimentId)long.Parse(text!, CultureInfo.InvariantCulture);
}
