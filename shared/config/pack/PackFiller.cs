namespace Corvane;

/// <summary>Sets the fields of records from the content files. All records must already exist, because they refer to each other.</summary>
sealed class PackFiller
{
    /// <summary>The members of an object that aren't fields. <see cref="PackReader"/> and <see cref="PackValues"/> use them to create the object.</summary>
    static readonly string[] NotFields = ["class", "variants", "elements", PackValues.Times];

    readonly PackValues _values;
    readonly PackTextKeys _textKeys;
    readonly List<PackError> _errors;
    readonly bool _check;

    /// <param name="names">All records.</param>
    /// <param name="texts">All texts.</param>
    /// <param name="errors">Receives the mistakes in the content files.</param>
    /// <param name="check">Whether to look for missing values and texts, too. Only the content build needs this.</param>
    public PackFiller(PackNames names, PackTexts texts, List<PackError> errors, bool check)
    {
        // Values can contain further objects, whose fields are set in the same way.
        _values = new(names, errors, Fill);
        _textKeys = new(texts, check);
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
        foreach (var (name, value) in node.Members.Where(member => !NotFields.Contains(member.Key)))
        {
            if (!fields.TryGetValue(name, out var field))
                _errors.Add(new(value.File, value.Line, $"{PackClasses.NameOf(target.GetType())} has no field '{name}'"));
            else if (value.Kind != PackNodeKind.Null) // With null, the field keeps the value from its declaration.
                ReadField(target, field, value, owner);
        }
        foreach (var field in fields.Values)
            if (node[field.Name] is null)
                Complete(target, field, node, owner);
    }

    void ReadField(object target, PackField field, PackNode value, PackOwner owner)
    {
        try
        {
            field.Set(target, _values.Read(field.Type, value, owner));
        }
        catch (PackValueException exception)
        {
            _errors.Add(exception.Error with { Message = $"{field.Name}: {exception.Error.Message}" });
        }
    }

    /// <summary>Completes a field that the content file doesn't mention. The field still has the value from its declaration.</summary>
    void Complete(object target, PackField field, PackNode node, PackOwner owner)
    {
        switch (field.Get(target))
        {
            case AssetReference asset when field.IsNamedAfterRecord:
                asset.guid = owner.Record.Name;
                break;
            case Lkey text when field.TextKey is { } textKey:
                _textKeys.SetKey(text, textKey.template, field.Name, target, owner);
                break;
            case List<Lkey> texts:
                _textKeys.AddTexts(texts, field.Name, owner.Record);
                break;
            case null when field.Type.IsArray:
                field.Set(target, Array.CreateInstance(field.Type.GetElementType()!, 0));
                break;
            case null when _check && field.IsRequired:
                _errors.Add(new(node.File, node.Line, $"{PackClasses.NameOf(target.GetType())} needs a '{field.Name}'"));
                break;
        }
    }
}

/// <summary>The record whose fields are being set.</summary>
/// <param name="Component">The component of the record that is being filled, or null while the record's own fields are set.</param>
readonly record struct PackOwner(PackRecord Record, GameItemComponent? Component);
