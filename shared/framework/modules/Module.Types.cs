namespace Corvane;

// The list of all module classes.
public abstract partial class Module
{
    static (string name, Type type, int priority)[]? s_priorities;

    /// <summary>All module classes by name, in a fixed order.</summary>
    public static IReadOnlyDictionary<string, Type> Modules => ReflectionInitialization.GetSubTypes(typeof(Module));

    /// <summary>A new array with the entries of <see cref="Modules"/>.</summary>
    public static (string name, Type type)[] allModules => [.. Modules.Select(entry => (entry.Key, entry.Value))];

    /// <summary>All module classes in the order in which profiles load them: by priority, then as in <see cref="Modules"/>.</summary>
    /// <remarks>Modules with a higher priority are ready when the others are loaded. For example, these can depend on the player's experiments.</remarks>
    public static IReadOnlyList<(string name, Type type, int priority)> prioritiesModule =>
        s_priorities ??= [.. allModules
            .Select(entry => (entry.name, entry.type, priority: ReflectionInitialization.ModulePriority(entry.type)))
            .OrderByDescending(entry => entry.priority)];

    public static bool ModuleExists(string key) => Modules.ContainsKey(key);

    public static Type? GetModuleType(string name) => Modules.GetValueOrDefault(name);

    public static string GetModuleName(Type type) => type.Name;
}
