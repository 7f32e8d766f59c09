using PrioritizedModule = (string name, System.Type type, int priority);

namespace Corvane;

// The module classes of the program, which the start-up scan finds.
public abstract partial class Module
{
    /// <summary>The result of <see cref="prioritiesModule"/>, or null before its first use.</summary>
    static PrioritizedModule[]? s_priorities;

    /// <summary>All module classes by name, in the order of <see cref="ModuleOrder"/>.</summary>
    public static IReadOnlyDictionary<string, Type> Modules => ReflectionInitialization.GetSubTypes(typeof(Module));

    /// <summary>A new array with the entries of <see cref="Modules"/>.</summary>
    public static (string name, Type type)[] allModules => [.. Modules.Select(entry => (entry.Key, entry.Value))];

    /// <summary>All module classes in the order in which profiles load them: by descending priority, then as in <see cref="Modules"/>.</summary>
    /// <remarks>Modules with a higher priority are ready when the others are loaded. For example, these can depend on the player's experiments.</remarks>
    public static IReadOnlyList<PrioritizedModule> prioritiesModule =>
        s_priorities ??= [.. allModules
            .Select(entry => (entry.name, entry.type, priority: ReflectionInitialization.ModulePriority(entry.type)))
            .OrderByDescending(entry => entry.priority)];

    public static bool ModuleExists(string key) => Modules.ContainsKey(key);

    /// <summary>Returns the module class with this name, or null if there is none.</summary>
    public static Type? GetModuleType(string name) => Modules.GetValueOrDefault(name);

    public static string GetModuleName(Type type) => type.Name;
}
