namespace Corvane;

// The module classes of the program. They are known after the start-up scan, which also sorts them.
public abstract partial class Module
{
    /// <summary>All module classes by name. Enumerates them in the order of <see cref="ModuleOrder"/>.</summary>
    public static IReadOnlyDictionary<string, Type> Modules => ReflectionInitialization.GetSubTypes(typeof(Module));

    /// <summary>The entries of <see cref="Modules"/>, as a new array.</summary>
    public static (string name, Type type)[] allModules => [.. Modules.Select(entry => (entry.Key, entry.Value))];

    /// <summary>All module classes in the order in which profiles load them: by descending priority, then as in <see cref="Modules"/>.</summary>
    /// <remarks>
    /// Modules with a higher priority are ready when the others are loaded. For example, these can depend on the player's experiments.
    /// The list is created at its first use, which must come after the start-up scan.
    /// </remarks>
    public static IReadOnlyList<(string name, Type type, int priority)> prioritiesModule => field ??=
    [
        .. from module in allModules
           let priority = ReflectionInitialization.ModulePriority(module.type)
           orderby priority descending
           select (module.name, module.type, priority),
    ];

    public static bool ModuleExists(string key) => Modules.ContainsKey(key);

    /// <summary>Returns the module class with this name, or null if there is none.</summary>
    public static Type? GetModuleType(string name) => Modules.GetValueOrDefault(name);

    public static string GetModuleName(Type type) => type.Name;
}
