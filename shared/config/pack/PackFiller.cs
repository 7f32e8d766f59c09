using System.Collections;
using System.Globalization;

namespace Corvane;

/// <summary>Sets the fields of records from the content files. All records must already exist, because they refer to each other.</summary>
sealed class PackFiller(PackNames names, PackTexts texts, List<PackError> errors, bool check)
{
    const string Times = "times";

    delegate object? Reader(PackNode node, PackRecord record);

    readonly PackStacks _stacks = new(names);
    readonly Dictionary<Type, Reader> _readers = [];

    /// <summary>The component that is being filled, or null while the fields of the record itself are set.</summary>
    GameItemComponent? _component;

    public void Fill(PackRecord record)
    {
        _component = null;
        Fill(record.Value, record.Node, record);
        foreach (var (component, node) in record.Components)
            Fill(_component = component, node, record);
    }

    void Fill(object target, PackNode node, PackRecord record)
    {
        var fields = PackField.Of(target.GetType());
        foreach (var (name, value) in node.Members)
        {
            if (name is "class" or "variants" or "elements" or Times)
                continue;
            if (!fields.TryGetValue(name, out var field))
                errors.Add(new(value.File, value.Line, $"{PackClasses.NameOf(target.GetType())} has no field '{name}'"));
            else if (value.Kind != PackNodeKind.Null)
                TryRead(field, target, value, record);
        }
        foreach (var field in fields.Values)
            if (node[field.Name] is null)
                Complete(target, field, node, record);
    }

    void TryRead(PackField field, object target, PackNode node, PackRecord record)
    {
        try
        {
            field.Set(target, Read(field.Type, node, record));
        }
        catch (PackValueException exception)
        {
            errors.Add(exception.Error with { Message = $"{field.Name}: {exception.Error.Message}" });
        }
    }

    /// <summary>Sets the default value of a field that the content file leaves out, or reports an error if the field needs a value.</summary>
    void Complete(object target, PackField field, PackNode node, PackRecord record)
    {
        if (field.IsNamedAfterRecord)
            ((AssetReference)field.Get(target)!).guid = record.Name;
        else if (field.Type == typeof(Lkey) && field.TextKey is not null)
            SetKey((Lkey?)field.Get(target), TextKey(field, target, record));
        else if (field.Type == typeof(List<Lkey>))
            AddKeys((List<Lkey>)field.Get(target)!, $"{record.ClassName}.{record.Name}.{field.Name}");
        else if (field.Type.IsArray && field.Get(target) is null)
            field.Set(target, Array.CreateInstance(field.Type.GetElementType()!, 0));
        else if (check && field.IsRequired && field.Get(target) is null)
            errors.Add(new(node.File, node.Line, $"{PackClasses.NameOf(target.GetType())} needs a '{field.Name}'"));
    }

    void SetKey(Lkey? text, string key)
    {
        if (text is not { key: null })
            return;
        if (texts.Has(key))
            text.key = key;
        else if (check)
            texts.AddMissing(text, key);
    }

    void AddKeys(List<Lkey> list, string prefix)
    {
        for (int i = 0; texts.Has(FormattableString.Invariant($"{prefix}.{i}")); i++)
            list.Add(new Lkey { key = FormattableString.Invariant($"{prefix}.{i}") });
    }

    string TextKey(PackField field, object target, PackRecord record)
    {
        string fileId = _component is { } component ? ((int)component.fileId).ToString(CultureInfo.InvariantCulture) : "";
        return field.TextKey!.template
            .Replace("[type]", PackClasses.NameOf(target.GetType()))
            .Replace("[rootType]", record.ClassName)
            .Replace("[name]", record.Name)
            .Replace("[rootName]", record.Name)
            .Replace("[fieldName]", field.Name)
            .Replace("[fileid]", fileId);
    }

    object? Read(Type type, PackNode node, PackRecord record)
    {
        if (node.Kind == PackNodeKind.Null)
            return null;
        if (!_readers.TryGetValue(type, out var reader))
            _readers[type] = reader = MakeReader(type);
        return reader(node, record);
    }

    Reader MakeReader(Type type)
    {
        if (type == typeof(ItemStack))
            return (node, _) => _stacks.ReadOne(node);
        if (type == typeof(ItemStack[]))
            return (node, _) => _stacks.ReadAll(node);
        if (type == typeof(SceneId))
            return (node, _) => ReadSceneId(node);
        if (type == typeof(SceneIdRef))
            return (node, _) => ReadMapObject(node);
        if (type == typeof(ItemId))
            return (node, _) => ((GameItemBase)names.Find(node, Name(node), typeof(GameItemBase)).Value).itemId;
        if (type == typeof(Lkey))
            return (node, _) => new Lkey { key = PackSimpleValues.Expect(node, PackNodeKind.Text, "the key of a text").Text };
        if (type == typeof(LevelDependency))
            return (node, record) => ReadByLevel(type, nameof(LevelDependency.starting), node, record);
        if (type == typeof(RangeLevelDependency))
            return (node, record) => ReadByLevel(type, nameof(RangeLevelDependency.starting), node, record);
        if (PackSimpleValues.Reader(type) is { } simple)
            return (node, _) => simple(node);
        if (PackClasses.IsRecord(type))
            return (node, _) => names.Find(node, Name(node), type).Value;
        if (typeof(GameItemComponent).IsAssignableFrom(type))
            return (node, record) => FindComponent(type, node, record);
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return (node, record) => Read(inner, node, record);
        if (type.IsArray)
            return (node, record) => ReadArray(type.GetElementType()!, node, record);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return (node, record) => Activator.CreateInstance(type, ReadArray(type.GetGenericArguments()[0], node, record));
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Variant<>))
            return (node, record) => Activator.CreateInstance(type, Read(type.GetGenericArguments()[0], node, record));
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(VariantVar<>))
            return (node, record) => Wrap(type, nameof(VariantVar<int>.value), node, record);
        return (node, record) => ReadObject(type, node, record);
    }

    static string Name(PackNode node) => PackSimpleValues.Expect(node, PackNodeKind.Text, "the name of a record").Text;

    object ReadObject(Type type, PackNode node, PackRecord record)
    {
        PackSimpleValues.Expect(node, PackNodeKind.Object, "an object");
        object value = Activator.CreateInstance(ClassOf(type, node))!;
        Fill(value, node, record);
        return value;
    }

    /// <summary>Returns the class of the object to create: the one that the node names as "class", or the given type. Abstract types need a "class".</summary>
    public static Type ClassOf(Type type, PackNode node)
    {
        if (node["class"] is { } name)
            return PackClasses.FindDerived(type, name.Text)
                ?? throw new PackValueException(name, $"there is no {PackClasses.NameOf(type)} called '{name.Text}'");
        return type.IsAbstract ? throw new PackValueException(node, $"there are several kinds of {PackClasses.NameOf(type)}: choose one with 'class'") : type;
    }

    /// <summary>Reads a value that can depend on the player's level: a plain value for all levels, or an object with a table of values.</summary>
    object ReadByLevel(Type type, string starting, PackNode node, PackRecord record) =>
        node.Kind == PackNodeKind.Object ? ReadObject(type, node, record) : Wrap(type, starting, node, record);

    object Wrap(Type type, string fieldName, PackNode node, PackRecord record)
    {
        object value = Activator.CreateInstance(type)!;
        var field = PackField.Of(type)[fieldName];
        field.Set(value, Read(field.Type, node, record));
        return value;
    }

    Array ReadArray(Type type, PackNode node, PackRecord record)
    {
        var values = new ArrayList();
        foreach (var item in Items(type, node).SelectMany(Repeat))
            try
            {
                values.Add(Read(type, item, record));
            }
            catch (PackValueException exception)
            {
                errors.Add(exception.Error);
            }
        return values.ToArray(type);
    }

    /// <summary>Returns the elements of a list. Names and numbers can also be written as one text, separated by spaces.</summary>
    static IEnumerable<PackNode> Items(Type type, PackNode node) => node.Kind switch
    {
        PackNodeKind.Array => node.Items,
        PackNodeKind.Text => node.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(part => Part(node, PackNodeKind.Text, part)),
        PackNodeKind.Object when PackTable.IsTable(node) => PackTable.Rows(node),
        PackNodeKind.Object when typeof(ILevelDependencyItem).IsAssignableFrom(type) => node.Members.Select(row => LevelRow(row.Key, row.Value)),
        _ => throw new PackValueException(node, "expected a list"),
    };

    /// <summary>Returns the element as many times as its member "times" says, or once if it has no such member.</summary>
    static IEnumerable<PackNode> Repeat(PackNode item) =>
        Enumerable.Repeat(item, item[Times] is { } times ? (int)PackSimpleValues.Reader(typeof(int))!(times) : 1);

    static PackNode LevelRow(string level, PackNode value)
    {
        var row = new PackNode { File = value.File, Line = value.Line, Kind = PackNodeKind.Object };
        row.Members.Add("level", Part(value, PackNodeKind.Number, level));
        row.Members.Add("value", value);
        return row;
    }

    static PackNode Part(PackNode whole, PackNodeKind kind, string text) => new() { File = whole.File, Line = whole.Line, Kind = kind, Text = text };

    /// <summary>Finds the component that a content file refers to: by its number in the same record, or by <c>record#number</c> in another one.</summary>
    GameItemComponent FindComponent(Type type, PackNode node, PackRecord record)
    {
        string[] parts = node.Text.Split('#');
        var container = parts.Length == 1 ? record : names.Find(node, parts[0], typeof(GameItemContainer));
        return container.Components.Select(entry => entry.Component).FirstOrDefault(component =>
                type.IsInstanceOfType(component) && ((int)component.fileId).ToString(CultureInfo.InvariantCulture) == parts[^1])
            ?? throw new PackValueException(node, $"{container.FullName} has no {PackClasses.NameOf(type)} with the number {parts[^1]}");
    }

    /// <summary>Reads a reference to an object on the map of an expedition, written <c>map#number</c>.</summary>
    SceneIdRef ReadMapObject(PackNode node) =>
        Name(node).Split('#') is [var map, var text] && int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int id)
            ? new() { scene = (SceneData)names.Find(node, map, typeof(SceneData)).Value, id = (SceneId)id }
            : throw new PackValueException(node, $"'{node.Text}' is not an object on a map, such as upriverLand#12");

    /// <summary>Reads a reference to a slot of the town, written as the slot's number or name.</summary>
    SceneId ReadSceneId(PackNode node)
    {
        var number = node.Kind == PackNodeKind.Number ? node : names.Find(node, Name(node), typeof(CitySlotInstanceData)).Node["sceneId"];
        return int.TryParse(number?.Text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int id)
            ? (SceneId)id
            : throw new PackValueException(node, $"'{node.Text}' has no sceneId");
    }
}
