namespace Corvane;

/// <summary>Finds classes by their names in content files, which leave out "Data" at the end.</summary>
static class PackClasses
{
    static readonly Type[] All = [.. typeof(PackClasses).Assembly.GetTypes().Where(type => type is { IsAbstract: false, IsGenericTypeDefinition: false })];

    static readonly Dictionary<string, Type> Records = All.Where(IsRecord).ToDictionary(NameOf);

    /// <summary>The results of <see cref="FindDerived"/>. Locked at each access, because several packs can be read at the same time.</summary>
    static readonly Dictionary<(Type, string), Type?> Derived = [];

    /// <summary>Whether objects of this class are records, so content files can refer to them by name. Other objects are parts of a record.</summary>
    public static bool IsRecord(Type type) => typeof(GameItemBase).IsAssignableFrom(type) || typeof(Locale).IsAssignableFrom(type);

    public static string NameOf(Type type) => type.Name.EndsWith("Data", StringComparison.Ordinal) ? type.Name[..^4] : type.Name;

    public static Type? FindRecord(string name) => Records.GetValueOrDefault(name);

    /// <summary>Returns the class with the given name that is assignable to the given type, or null if there is none.</summary>
    public static Type? FindDerived(Type type, string name)
    {
        lock (Derived)
        {
            if (!Derived.TryGetValue((type, name), out var found))
                Derived[(type, name)] = found = All.FirstOrDefault(candidate => type.IsAssignableFrom(candidate) && NameOf(candidate) == name);
            return found;
        }
    }

    /// <summary>Returns the class of the object to create: the one that the node names as "class", or the given type. Abstract types need a "class".</summary>
    public static Type Choose(Type type, PackNode node)
    {
        if (node["class"] is { } name)
            return FindDerived(type, name.Text) ?? throw new PackValueException(name, $"there is no {NameOf(type)} called '{name.Text}'");
        return type.IsAbstract ? throw new PackValueException(node, $"there are several kinds of {NameOf(type)}: choose one with 'class'") : type;
    }

    /// <summary>Returns the classes that must have exactly one record but have none.</summary>
    public static IEnumerable<Type> MissingSingletons(IEnumerable<GameItemBase> items) =>
        Records.Values.Where(IsSingleton).Except(items.Select(item => item.GetType()));

    /// <summary>Whether the class has only one record. Such a record needs no name.</summary>
    public static bool IsSingleton(Type type) => typeof(ISingletonConfig).IsAssignableFrom(type);
}
