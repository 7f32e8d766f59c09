namespace Corvane;

// What the start-up scan finds out about modules: their versions, which of them are always loaded, and which events they observe.
public static partial class ReflectionInitialization
{
    static readonly Dictionary<Type, InitModuleAttribute> ModulesToInit = [];
    static readonly Dictionary<Type, int> VersionByModule = [];
    static readonly Dictionary<Type, List<Type>> ModulesHandlingEvents = [];
    static readonly List<Type> AllEventsHandlers = [];
    static readonly List<Type> DeficitSources = [];

    /// <summary>The modules that observe all events, in the order in which they are called.</summary>
    public static IReadOnlyList<Type> ModulesHandlingAllEvents => AllEventsHandlers;

    /// <summary>The modules that implement <see cref="IDeficitSource"/>, in the order in which they are called.</summary>
    public static IReadOnlyList<Type> ModulesDeficitSource => DeficitSources;

    public static bool NeedInitModule(Type moduleType) => ModulesToInit.ContainsKey(moduleType);

    public static InitModuleAttribute? InitModuleAttribute(Type moduleType) => ModulesToInit.GetValueOrDefault(moduleType);

    public static int ModulePriority(Type moduleType) => InitModuleAttribute(moduleType)?.Priority ?? 0;

    public static int GetModuleVersion(Type moduleType) => VersionByModule.GetValueOrDefault(moduleType);

    /// <summary>Returns the modules that observe events of exactly this type, in the order of their full names, or null.</summary>
    public static IReadOnlyList<Type>? GetModulesHandlingEvent(Type eventType) => ModulesHandlingEvents.GetValueOrDefault(eventType);

    static bool IsModule(Type type) => type.IsAssignableTo(typeof(Module));

    static void ClearModules()
    {
        AllEventsHandlers.Clear();
        ModulesHandlingEvents.Clear();
        ModulesToInit.Clear();
        VersionByModule.Clear();
        DeficitSources.Clear();
    }

    /// <summary>Stores the module's version, or that it is always loaded, if the attribute says so. Ignores all other attributes.</summary>
    static void RegisterModuleMark(Type module, ReflectionInitAttribute mark)
    {
        if (mark is InitModuleAttribute init)
            ModulesToInit[module] = init;
        else if (mark is ModuleVersionAttribute version)
            VersionByModule[module] = version.Version;
    }

    /// <summary>Registers the module for the events that it observes, and as a deficit source, if it implements the interfaces for that.</summary>
    static void RegisterObserver(Type module)
    {
        foreach (var contract in module.GetInterfaces())
        {
            if (contract == typeof(IAllEventsObserver) || contract == typeof(IAllAsyncEventsObserver))
                AddOnce(AllEventsHandlers, module);
            else if (contract == typeof(IDeficitSourceCore)) // The base of IDeficitSource. It has no members, and only marks modules for this scan.
                DeficitSources.Add(module);
            else if (IsEventObserver(contract))
                AddOnce(ObserversOf(contract.GenericTypeArguments[0]), module);
        }
    }

    static bool IsEventObserver(Type contract) =>
        contract.IsGenericType && (contract.GetGenericTypeDefinition() == typeof(IServerEventObserver<>)
            || contract.GetGenericTypeDefinition() == typeof(IServerAsyncEventObserver<>));

    static List<Type> ObserversOf(Type eventType)
    {
        if (!ModulesHandlingEvents.TryGetValue(eventType, out var observers))
            ModulesHandlingEvents[eventType] = observers = [];
        return observers;
    }

    /// <summary>Adds the module, unless it is already in the list, because a module can observe both synchronous and asynchronous events.</summary>
    static void AddOnce(List<Type> modules, Type module)
    {
        if (!modules.Contains(module))
            modules.Add(module);
    }

    /// <summary>Sorts the modules, because client and server must call them in the same order, and assemblies list types in any order.</summary>
    /// <remarks>Backends rely on this order, so don't unify it: observers of a single event type are sorted by full name, all others by ModuleOrder.</remarks>
    static void SortModules()
    {
        foreach (var observers in ModulesHandlingEvents.Values)
            observers.Sort((a, b) => string.CompareOrdinal(a.FullName, b.FullName));
        Sort(AllEventsHandlers);
        Sort(DeficitSources);

        // Module.Modules must have this order, too. A dictionary keeps the order in which entries are added, as long as none is removed. That isn't
        // documented, so ModuleTests checks it.
        var registry = GetSubTypes(typeof(Module));
        Type[] modules = [.. ModuleOrder.Sort(registry.Values)];
        registry.Clear();
        foreach (var module in modules)
            registry.Add(Module.GetModuleName(module), module);
    }

    static void Sort(List<Type> modules)
    {
        Type[] sorted = [.. ModuleOrder.Sort(modules)];
        modules.Clear();
        modules.AddRange(sorted);
    }
}
