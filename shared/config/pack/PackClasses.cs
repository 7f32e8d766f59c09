namespace Corvane;

/// <summary>The classes that content files name, without the "Data" at their ends.</summary>
static class PackClasses
{
    static readonly Type[] All = [.. typeof(PackClasses).Assembly.GetTypes().Where(type => type is { IsAbstract: false, IsGenericTypeDefinition: false })];

    static readonly Dictionary<string, Type> Records = All.Where(IsRecord).ToDictionary(NameOf);

    static readonly Dictionary<(Type, string), Type?> Derived = [];

    /// <summary>Objects that have a name and are referred to by it; all others are part of one.</summary>
    public static bool IsRecord(Type type) => typeof(GameItemBase).IsAssignableFrom(type) || typeof(Locale).IsAssignableFrom(type);

    public static string NameOf(Type type) => type.Name.EndsWith("Data", StringComparison.Ordinal) ? type.Name[..^4] : type.Name;

    public static Type? FindRecord(string name) => Records.GetValueOrDefault(name);

    /// <summary>The class of that name that may stand in a field of the given type.</summary>
    public static Type? FindDerived(Type type, string name)
    {
        lock (Derived)
        {
            if (!Derived.TryGetValue((type, name), out var found))
                Derived[(type, name)] = found = All.FirstOrDefault(candidate => type.IsAssignableFrom(candidate) && NameOf(candidate) == name);
            return found;
        }
    }

    /// <summary>Settings that the program relies on and the set lacks.</summary>
    public static IEnumerable<Type> MissingSingletons(IEnumerable<GameItemBase> items) =>
        Records.Values.Where(IsSingleton).Except(items.Select(item => item.GetType()));

    /// <summary>Exists once, so its record needs no name.</summary>
    public static bool IsSingleton(Type type) => typeof(ISingletonConfig).IsAssignableFrom(type);
}
