namespace Corvane;

/// <summary>Creates the records of a configuration from content files.</summary>
/// <remarks>First creates all records and then sets their fields, so that records can refer to each other in any order.</remarks>
public sealed class PackReader
{
    const string Texts = "Text";

    readonly PackIds _ids;
    readonly bool _check;
    readonly List<PackError> _errors = [];
    readonly List<PackRecord> _records = [];
    readonly PackNames _names = new();
    readonly PackTexts _texts = new();

    PackReader(PackIds ids, bool check)
    {
        _ids = ids;
        _check = check;
    }

    /// <summary>Creates all records of the given content files.</summary>
    /// <param name="files">The content files: objects that contain records by class and name. This method changes them.</param>
    /// <param name="ids">The ids of all records. New records are added.</param>
    /// <param name="check">Whether to report missing values and texts, too. The game doesn't need this, because the content build has checked them.</param>
    /// <exception cref="PackException">There are mistakes in the files. The exception lists all of them with file and line.</exception>
    public static PackSet Read(IEnumerable<PackNode> files, PackIds ids, bool check = true) => new PackReader(ids, check).Read([.. files]);

    PackSet Read(IReadOnlyList<PackNode> files)
    {
        Try(() => ExpeditionMaps.Convert(files));

        // All records, still without values.
        foreach (var file in files)
            foreach (var (className, section) in file.Members)
                Try(() => CreateAll(className, section));

        // The values of their fields.
        var filler = new PackFiller(_names, _texts, _errors, _check);
        foreach (var record in _records)
            Try(() => filler.Fill(record));
        GiveTexts();
        if (_errors.Count > 0)
            throw new PackException(_errors);

        // Needs the products of all recipes, so there must be no errors.
        GiveRecipeIcons();
        var set = new PackSet(_texts);
        foreach (var record in _records)
            if (record.Value is GameItemBase item)
                set.Add(item, record.Node);
            else if (record.Value is Locale locale)
                set.Locales.Add(locale);
        return set;
    }

    void Try(Action step)
    {
        try
        {
            step();
        }
        catch (PackValueException exception)
        {
            _errors.Add(exception.Error);
        }
    }

    /// <summary>Creates the records of one class from a content file, or reads the file's texts.</summary>
    void CreateAll(string className, PackNode section)
    {
        if (className == Texts)
        {
            foreach (var (key, languages) in PackTable.Named(section))
                Try(() => _texts.Add(key, languages));
            return;
        }
        var type = PackClasses.FindRecord(className) ?? throw new PackValueException(section, $"there is no class '{className}'");
        if (PackClasses.IsSingleton(type))
            Create(type, className, section);
        else
            foreach (var (name, node) in PackTable.Named(section))
                Try(() => Create(type, name, node));
    }

    /// <summary>Creates a record with its id, its components and its variants.</summary>
    void Create(Type type, string name, PackNode node)
    {
        if (name.AsSpan().ContainsAny(" .:#"))
            throw new PackValueException(node, $"the name '{name}' must not contain spaces, dots, colons or #");
        PackSimpleValues.Expect(node, PackNodeKind.Object, "an object with the fields of the record");
        var record = Make(type, name, node);
        _names.Add(record);
        if (record.Value is not GameItemBase item)
            return;
        item.itemId = _ids[record.FullName];
        if (node["variants"] is { } variants)
            foreach (var (group, changes) in variants.Members)
                AddVariant(item, type, record, group, changes);
    }

    PackRecord Make(Type type, string name, PackNode node)
    {
        var record = new PackRecord(PackClasses.NameOf(type), name, node, Activator.CreateInstance(type)!);
        if (record.Value is GameItemBase item)
            item.name = name;
        if (record.Value is GameItemContainer container)
            CreateComponents(container, record);
        _records.Add(record);
        return record;
    }

    /// <summary>Creates the variant of a record for one group of an experiment, such as <c>"bigHarvest/1"</c>: a copy with changed fields.</summary>
    void AddVariant(GameItemBase item, Type type, PackRecord record, string group, PackNode changes)
    {
        if (type.IsDefined(typeof(HideVariantAttribute), inherit: true))
            throw new PackValueException(changes, $"{PackClasses.NameOf(type)} can't have variants: experiments depend on it");
        ulong groupId = ReadGroup(group, changes);
        var variant = (GameItemBase)Make(type, record.Name, Merge(record.Node, changes)).Value;
        variant.itemId = item.itemId;
        variant.variant = new() { abtestId = groupId };
        (item.variant ??= new()).AddVariant(variant);
    }

    /// <summary>Returns the id of a group such as <c>"bigHarvest/1"</c>: the experiment's id in the upper 32 bits, and the number of the group.</summary>
    ulong ReadGroup(string group, PackNode node)
    {
        string[] parts = group.Split('/');
        if (parts.Length != 2 || !ushort.TryParse(parts[1], out ushort number))
            throw new PackValueException(node, $"'{group}' is not a group of an experiment, such as bigHarvest/1");
        return (ulong)_ids["Experiment." + parts[0]].ToExperimentId(number);
    }

    /// <summary>Returns the node of a record with some members replaced or added, and without the record's variants.</summary>
    static PackNode Merge(PackNode record, PackNode changes)
    {
        var merged = new PackNode { File = changes.File, Line = changes.Line, Kind = PackNodeKind.Object };
        foreach (var (name, value) in record.Members.Where(member => member.Key != "variants").Concat(changes.Members))
            merged.Members[name] = value;
        return merged;
    }

    static void CreateComponents(GameItemContainer container, PackRecord record)
    {
        if (record.Node["elements"] is not { } elements)
            return;
        var numbers = new HashSet<int>();
        foreach (var node in PackTable.IsTable(elements) ? PackTable.Rows(elements) : elements.Items)
        {
            if (!int.TryParse(node["fileId"]?.Text, out int number) || number is < 1 or > 65535)
                throw new PackValueException(node, "expected a 'fileId' from 1 to 65535");
            if (!numbers.Add(number))
                throw new PackValueException(node, $"two components of the record have the fileId {number}");
            var component = (GameItemComponent)Activator.CreateInstance(PackClasses.Choose(container.ItemType, node))!;
            component.fileId = (FileId)number;
            record.Components.Add((component, node));
        }
        container.SetElements(record.Components.Select(entry => entry.Component));
    }

    /// <summary>Gives each recipe without an icon the icon of its first product.</summary>
    void GiveRecipeIcons()
    {
        var icons = _records.Select(record => record.Value).OfType<ItemData>()
            .Where(item => !VariantExtender.IsVariant(item)).ToDictionary(item => item.itemId, item => item.icon);
        foreach (var recipe in _records.SelectMany(record => record.Components).Select(entry => entry.Component).OfType<RecipeData>())
            if (recipe.icon.guid.Length == 0 && icons.TryGetValue(recipe.rewards.FirstOrDefault().itemId, out var icon))
                recipe.icon = icon;
    }

    void GiveTexts()
    {
        var locales = _records.Select(record => record.Value).OfType<Locale>().ToList();
        foreach (var locale in locales)
            locale.locale = _texts.Of(locale.isoCode);
        if (_check)
            _errors.AddRange(_texts.Missing([.. locales.Select(locale => locale.isoCode)]));
    }
}
