using System.Globalization;

namespace Corvane;

/// <summary>Sets the fields of records from the content files. All records must already exist, because they refer to each other.</summary>
sealed class PackFiller
{
    readonly PackValues _values;
    readonly PackTexts _texts;
    readonly List<PackError> _errors;
    readonly bool _check;

    /// <param name="names">All records.</param>
    /// <param name="texts">All texts.</param>
    /// <param name="errors">Receives the mistakes in the content files.</param>
    /// <param name="check">Whether to report missing values and texts, too.</param>
    public PackFiller(PackNames names, PackTexts texts, List<PackError> errors, bool check)
    {
        _values = new(names, errors, Fill);
        _texts = texts;
        _errors = errors;
        _check = check;
    }

    public void Fill(PackRecord record)
    {
        Fill(record.Value, record.Node, new(record, Component: null));
        foreach (var (component, node) in record.Components)
            Fill(component, node, new(record, component));
    }

    /// <summary>Sets the fields of a record, of a component or of an object that belongs to one of them.</summary>
    void Fill(object target, PackNode node, PackOwner owner)
    {
        var fields = PackField.Of(target.GetType());
        foreach (var (name, value) in node.Members)
        {
            // These members aren't fields: the reader has used them to create the objects.
            if (name is "class" or "variants" or "elements" or PackValues.Times)
                continue;
            if (!fields.TryGetValue(name, out var field))
                _errors.Add(new(value.File, value.Line, $"{PackClasses.NameOf(target.GetType())} has no field '{name}'"));
            else if (value.Kind != PackNodeKind.Null)
                TryRead(field, target, value, owner);
        }
        foreach (var field in fields.Values)
            if (node[field.Name] is null)
                Complete(target, field, node, owner);
    }

    void TryRead(PackField field, object target, PackNode node, PackOwner owner)
    {
        try
        {
            field.Set(target, _values.Read(field.Type, node, owner));
        }
        catch (PackValueException exception)
        {
            _errors.Add(exception.Error with { Message = $"{field.Name}: {exception.Error.Message}" });
        }
    }

    /// <summary>Sets the default value of a field that the content file leaves out, or reports an error if the field needs a value.</summary>
    void Complete(object target, PackField field, PackNode node, PackOwner owner)
    {
        var record = owner.Record;
        if (field.IsNamedAfterRecord)
            ((AssetReference)field.Get(target)!).guid = record.Name;
        else if (field.Type == typeof(Lkey) && field.TextKey is { } textKey)
            SetKey((Lkey?)field.Get(target), FormatKey(textKey.template, field, target, owner));
        else if (field.Type == typeof(List<Lkey>))
            AddKeys((List<Lkey>)field.Get(target)!, $"{record.ClassName}.{record.Name}.{field.Name}");
        else if (field.Type.IsArray && field.Get(target) is null)
            field.Set(target, Array.CreateInstance(field.Type.GetElementType()!, 0));
        else if (_check && field.IsRequired && field.Get(target) is null)
            _errors.Add(new(node.File, node.Line, $"{PackClasses.NameOf(target.GetType())} needs a '{field.Name}'"));
    }

    /// <summary>Gives a text its key, if it has none yet and the content files contain a text with this key.</summary>
    void SetKey(Lkey? text, string key)
    {
        if (text is not { key: null })
            return;
        if (_texts.Has(key))
            text.key = key;
        else if (_check)
            _texts.AddMissing(text, key);
    }

    /// <summary>Adds all texts whose keys consist of the prefix and a number, beginning with 0.</summary>
    void AddKeys(List<Lkey> list, string prefix)
    {
        for (int i = 0; ; i++)
        {
            string key = string.Create(CultureInfo.InvariantCulture, $"{prefix}.{i}");
            if (!_texts.Has(key))
                return;
            list.Add(new Lkey { key = key });
        }
    }

    /// <summary>Returns the key of a text: the template from the field's <see cref="KeyGenerationAttribute"/>, with names instead of placeholders.</summary>
    static string FormatKey(string template, PackField field, object target, PackOwner owner) => template
        .Replace("[type]", PackClasses.NameOf(target.GetType()))
        .Replace("[rootType]", owner.Record.ClassName)
        .Replace("[name]", owner.Record.Name)
        .Replace("[rootName]", owner.Record.Name)
        .Replace("[fieldName]", field.Name)
        .Replace("[fileid]", owner.Component is { } component ? ((int)component.fileId).ToString(CultureInfo.InvariantCulture) : "");
}

/// <summary>The record whose fields are being set.</summary>
/// <param name="Component">The component of the record that is being filled, or null while the record's own fields are set.</param>
readonly record struct PackOwner(PackRecord Record, GameItemComponent? Component);
