using System.Globalization;

namespace Corvane;

/// <summary>Converts ids of records to 8 hexadecimal digits and back.</summary>
/// <remarks>
/// The keys of a stored <see cref="Dictionary{TKey,TValue}"/> are decimal numbers instead, as for all enumerations.
/// </remarks>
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

/// <summary>Converts an <see cref="ExperimentId"/> to a decimal number and back. Ids with the highest bit set become negative.</summary>
public sealed class ExperimentConverter : StringConverter<ExperimentId>
{
    public override string To(ExperimentId value) => ((long)value).ToString(CultureInfo.InvariantCulture);

    public override ExperimentId From(string? text) => (ExperimentId)long.Parse(text!, CultureInfo.InvariantCulture);
}
