namespace Corvane;

/// <summary>The registries that the start-up scan fills from the marks and interfaces of the program's own types.</summary>
public static class ReflectionInitialization
{
    static readonly Dictionary<Type, Dictionary<string, Type>> PolymorphicTypes = [];

    /// <summary>Modules that see every event, in the order in which they are called.</summary>
    public static List<Type> ModulesHandlingAllEvents { get; } = [];

    /// <summary>The types registered for a base class by their names. The scan fills the very map that is given out.</summary>
    public static Dictionary<string, Type> GetSubTypes(Type baseType)
    {
        lock (PolymorphicTypes)
        {
            if (!PolymorphicTypes.TryGetValue(baseType, out var types))
                PolymorphicTypes[baseType] = types = [];
            return types;
        }
    }

    public static Type? GetSubType(Type baseType, string name) => GetSubTypes(baseType).GetValueOrDefault(name);

    /// <summary>The modules that observe events of exactly that type, or none.</summary>
    public static List<Type>? GetModulesHandlingEvent(Type eventType) => throw new NotImplementedException();

    public static int ModulePriority(Type moduleType) => throw new NotImplementedException();

    public static int GetModuleVersion(Type moduleType) => throw new NotImplementedException();
}
