using System.Collections;

namespace Corvane;

/// <summary>Converts the JSON values of content files to the types of the fields that they set.</summary>
/// <param name="names">All records, to which values can refer.</param>
/// <param name="errors">Receives the mistakes in the elements of lists, so that the other elements are still checked.</param>
/// <param name="fill">Sets the fields of a new object.</param>
sealed class PackValues(PackNames names, List<PackError> errors, Action<object, PackNode, PackOwner> fill)
{
    /// <summary>The member that says how often an element of a list is repeated.</summary>
    public const string Times = "times";

    delegate object? Reader(PackNode node, PackOwner owner);

    readonly PackStacks _stacks = new(names);
    readonly PackReferences _references = new(names);
    readonly Dictionary<Type, Reader> _readers = [];

    /// <exception cref="PackValueException">The value doesn't fit the type, or refers to a record that doesn't exist.</exception>
    public object? Read(Type type, PackNode node, PackOwner owner)
    {
        if (node.Kind == PackNodeKind.Null)
            return null;
        if (!_readers.TryGetValue(type, out var reader))
            _readers[type] = reader = MakeReader(type);
        return reader(node, owner);
    }

    /// <summary>Chooses how to read values of a type.</summary>
    /// <remarks>The order matters: ids would otherwise be read like enumerations, and types with a notation of their own like lists or objects.</remarks>
    Reader MakeReader(Type type) =>
        MakeReferenceReader(type) ?? MakeSpecialReader(type) ?? MakeWrapperReader(type) ?? ((node, owner) => ReadObject(type, node, owner));

    /// <summary>Returns a reader for types that refer to records or parts of them, otherwise null.</summary>
    Reader? MakeReferenceReader(Type type)
    {
        if (type == typeof(ItemId))
            return (node, _) => ((GameItemBase)_references.FindRecord(typeof(GameItemBase), node)).itemId;
        if (type == typeof(SceneId))
            return (node, _) => _references.FindSlot(node);
        if (type == typeof(SceneIdRef))
            return (node, _) => _references.FindMapObject(node);
        if (PackClasses.IsRecord(type))
            return (node, _) => _references.FindRecord(type, node);
        if (typeof(GameItemComponent).IsAssignableFrom(type))
            return (node, owner) => _references.FindComponent(type, node, owner.Record);
        return null;
    }

    /// <summary>Returns a reader for types that have a notation of their own, otherwise null.</summary>
    Reader? MakeSpecialReader(Type type)
    {
        if (type == typeof(ItemStack))
            return (node, _) => _stacks.ReadOne(node);
        if (type == typeof(ItemStack[]))
            return (node, _) => _stacks.ReadAll(node);
        if (type == typeof(Lkey))
            return (node, _) => new Lkey { key = PackSimpleValues.Expect(node, PackNodeKind.Text, "the key of a text").Text };
        if (type == typeof(LevelDependency))
            return (node, owner) => ReadByLevel(type, nameof(LevelDependency.starting), node, owner);
        if (type == typeof(RangeLevelDependency))
            return (node, owner) => ReadByLevel(type, nameof(RangeLevelDependency.starting), node, owner);
        return PackSimpleValues.Reader(type) is { } simple ? (node, _) => simple(node) : null;
    }

    /// <summary>Returns a reader for types that contain values of another type, such as lists, otherwise null.</summary>
    Reader? MakeWrapperReader(Type type)
    {
        if (type.IsArray)
            return (node, owner) => ReadArray(type.GetElementType()!, node, owner);
        if (!type.IsGenericType)
            return null;
        var wrapper = type.GetGenericTypeDefinition();
        var inner = type.GetGenericArguments()[0];
        if (wrapper == typeof(Nullable<>))
            return (node, owner) => Read(inner, node, owner);
        if (wrapper == typeof(List<>))
            return (node, owner) => Activator.CreateInstance(type, ReadArray(inner, node, owner));
        // Content files contain only the value, not these wrappers around it.
        if (wrapper == typeof(Variant<>))
            return (node, owner) => Activator.CreateInstance(type, Read(inner, node, owner));
        if (wrapper == typeof(VariantVar<>))
            return (node, owner) => Wrap(type, nameof(VariantVar<int>.value), node, owner);
        return null;
    }

    object ReadObject(Type type, PackNode node, PackOwner owner)
    {
        PackSimpleValues.Expect(node, PackNodeKind.Object, "an object");
        object value = Activator.CreateInstance(PackClasses.Choose(type, node))!;
        fill(value, node, owner);
        return value;
    }

    /// <summary>Reads a value that can depend on the player's level: a plain value for all levels, or an object with a table of values.</summary>
    object ReadByLevel(Type type, string starting, PackNode node, PackOwner owner) =>
        node.Kind == PackNodeKind.Object ? ReadObject(type, node, owner) : Wrap(type, starting, node, owner);

    /// <summary>Creates an object in which only one field has a value.</summary>
    object Wrap(Type type, string fieldName, PackNode node, PackOwner owner)
    {
        object value = Activator.CreateInstance(type)!;
        var field = PackField.Of(type)[fieldName];
        field.Set(value, Read(field.Type, node, owner));
        return value;
    }

    /// <summary>Reads a list into an array of the given type. Elements with mistakes are reported and left out.</summary>
    Array ReadArray(Type type, PackNode node, PackOwner owner)
    {
        var values = new ArrayList();
        foreach (var item in Items(type, node).SelectMany(Repeat))
        {
            try
            {
                values.Add(Read(type, item, owner));
            }
            catch (PackValueException exception)
            {
                errors.Add(exception.Error);
            }
        }
        return values.ToArray(type);
    }

    /// <summary>Returns the elements of a list, which can be written in several ways.</summary>
    static IEnumerable<PackNode> Items(Type type, PackNode node) => node.Kind switch
    {
        // ["wheat", "corn"]
        PackNodeKind.Array => node.Items,
        // "wheat corn"
        PackNodeKind.Text => node.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(part => Part(node, PackNodeKind.Text, part)),
        // { "columns": "item amount", "rows": [["wheat", 2], ["corn", 5]] }
        PackNodeKind.Object when PackTable.IsTable(node) => PackTable.Rows(node),
        // { "1": 5, "8": 10 }, for values that depend on the player's level
        PackNodeKind.Object when typeof(ILevelDependencyItem).IsAssignableFrom(type) => node.Members.Select(row => LevelRow(row.Key, row.Value)),
        _ => throw new PackValueException(node, "expected a list"),
    };

    /// <summary>Returns the element as many times as its member "times" says, or once if it has no such member.</summary>
    static IEnumerable<PackNode> Repeat(PackNode item) =>
        Enumerable.Repeat(item, item[Times] is { } times ? PackSimpleValues.Read<int>(times) : 1);

    /// <summary>Converts an entry such as <c>"8": 5</c> to an object: <c>{ "level": 8, "value": 5 }</c>.</summary>
    static PackNode LevelRow(string level, PackNode value)
    {
        var row = new PackNode { File = value.File, Line = value.Line, Kind = PackNodeKind.Object };
        row.Members.Add("level", Part(value, PackNodeKind.Number, level));
        row.Members.Add("value", value);
        return row;
    }

    static PackNode Part(PackNode whole, PackNodeKind kind, string text) => new() { File = whole.File, Line = whole.Line, Kind = kind, Text = text };
}
