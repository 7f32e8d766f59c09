namespace Corvane;

// The module classes of the program, such as Inventory. The start-up scan finds and sorts them, so there are none before it.
// To find a class by its name, use GetModuleType. To do something with all modules, use allModules, or prioritiesModule if some of them must come first.
public abstract partial class Module
{
    /// <summary>All module classes by name, in the order of <see cref="ModuleOrder"/>.</summary>
    public static IReadOnlyDictionary<string, Type> Modules => ReflectionInitialization.GetSubTypes(typeof(Module));

    /// <summary>The entries of <see cref="Modules"/> as pairs. Each call creates a new array.</summary>
    public static (string name, Type type)[] allModules => [.. Modules.Select(entry => (entry.Key, entry.Value))];

    /// <summary>All module classes in the order in which profiles load them: by descending priority, then as in <see cref="Modules"/>.</summary>
    /// <remarks>
    /// Modules with a higher priority are ready when the others are loaded. For example, these can depend on the player's experiments.
    /// The list is created at its first use and never changes. If this happened before the start-up scan, it would stay empty.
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

    /// <summary>Returns the name of a module, under which profiles store it.</summary>
    public static string GetModuleName(Type type) => type.Name;
}
