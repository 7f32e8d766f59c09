using System.Reflection;
using System.Runtime.CompilerServices;

namespace Corvane;

/// <summary>
/// Registries of types. The start-up scan fills them once, from the attributes and interfaces of the program's
/// types.
/// </summary>
public static class ReflectionInitialization
{
    static readonly Dictionary<Type, Dictionary<string, Type>> PolymorphicTypes = [];
    static readonly Dictionary<Type, InitModuleAttribute> ModulesToInit = [];
    static readonly Dictionary<Type, int> VersionByModule = [];
    static readonly Dictionary<Type, List<Type>> ModulesHandlingEvents = [];
    static readonly List<Type> AllEventsHandlers = [];
    static readonly List<Type> DeficitSources = [];

    /// <summary>The modules that observe all events, in the order in which they are called.</summary>
    public static IReadOnlyList<Type> ModulesHandlingAllEvents => AllEventsHandlers;

    /// <summary>The modules that implement <see cref="IDeficitSource"/>, in the order in which they are called.</summary>
    public static IReadOnlyList<Type> ModulesDeficitSource => DeficitSources;

    /// <summary>Registers the types of the program by their attributes and interfaces. Called only by <see cref="SharedStartup"/>.</summary>
    public static void Initialize(ReflectionInitializationContext? context)
    {
        var assemblies = ProjectAssemblies.ReferringTo(typeof(ReflectionInitAttribute).Assembly);
        Logger.Current.Log("Project assemblies: "
            + string.Join("\n", assemblies.Select(assembly => $"{assembly.GetName().Name} => {assembly.Location}")));

        AllEventsHandlers.Clear();
        ModulesHandlingEvents.Clear();
        ModulesToInit.Clear();
        VersionByModule.Clear();
        DeficitSources.Clear();

        foreach (var type in assemblies.SelectMany(assembly => assembly.GetTypes()))
            if (!type.ContainsGenericParameters)
                TryRegister(type, context);
        SortRegistries();
    }

    /// <summary>
    /// Returns the registered subtypes of a class by name. Before the start-up scan, the dictionary is empty, and the scan
    /// fills it later.
    /// </summary>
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

    /// <summary>
    /// Returns the name under which a class is registered. For a nested class, it starts with the name of the outer
    /// class.
    /// </summary>
    public static string GetTypeName(Type type) =>
        type.DeclaringType == null ? type.Name : $"{type.DeclaringType.Name}.{type.Name}";

    public static bool NeedInitModule(Type moduleType) => ModulesToInit.ContainsKey(moduleType);

    public static InitModuleAttribute? InitModuleAttribute(Type moduleType) => ModulesToInit.GetValueOrDefault(moduleType);

    public static int ModulePriority(Type moduleType) => InitModuleAttribute(moduleType)?.Priority ?? 0;

    public static int GetModuleVersion(Type moduleType) => VersionByModule.GetValueOrDefault(moduleType);

    /// <summary>Returns the modules that observe events of exactly this type, in the order of their full names, or null.</summary>
    public static IReadOnlyList<Type>? GetModulesHandlingEvent(Type eventType) => ModulesHandlingEvents.GetValueOrDefault(eventType);

    /// <summary>Runs the static initializers of the type and its base classes, if they haven't run yet.</summary>
    public static void RunClassConstructor(Type type)
    {
        if (type.BaseType != null && type.BaseType != typeof(object))
            RunClassConstructor(type.BaseType);
        RuntimeHelpers.RunClassConstructor(type.TypeHandle);
    }

    /// <summary>Registers a type. Errors are only logged, so that a single type can't prevent the game from starting.</summary>
    static void TryRegister(Type type, ReflectionInitializationContext? context)
    {
        try
        {
            StaticLocalization.LocalizeStaticKeys(type, null);
            foreach (var mark in type.GetCustomAttributes<ReflectionInitAttribute>(inherit: true))
                RegisterMark(type, mark, context?.attributeHandler);
            if (IsModule(type) && !type.IsAbstract)
                RegisterObserver(type);
            if (context?.extensionDelegates != null)
                ClientExtensions.Bind(type, context.extensionDelegates);
        }
        catch (Exception exception)
        {
            Logger.Current.LogError("Unable to reflection-initialize type " + type.FullName);
            Logger.Current.LogException(exception);
        }
    }

    static void RegisterMark(Type type, ReflectionInitAttribute mark, Action<Type, ReflectionInitAttribute>? attributeHandler)
    {
        switch (mark)
        {
            case InitializeTypeAttribute:
                RunClassConstructor(type);
                break;
            case MapSubTypesAttribute map:
                if (!type.IsAbstract)
                    GetSubTypes(map.baseType)[GetTypeName(type)] = type;
                break;
            case InitModuleAttribute init when IsModule(type):
                ModulesToInit[type] = init;
                break;
            case ModuleVersionAttribute version when IsModule(type):
                VersionByModule[type] = version.Version;
                break;
            default:
                if (!IsModule(type))
                    attributeHandler?.Invoke(type, mark);
                break;
        }
    }

    static void RegisterObserver(Type module)
    {
        foreach (var contract in module.GetInterfaces())
        {
            if (contract == typeof(IAllEventsObserver) || contract == typeof(IAllAsyncEventsObserver))
                AddOnce(AllEventsHandlers, module);
            else if (contract == typeof(IDeficitSourceCore))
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

    static void AddOnce(List<Type> modules, Type module)
    {
        if (!modules.Contains(module))
            modules.Add(module);
    }

    /// <summary>
    /// Sorts the registries of modules, because client and server must call modules in the same order, and assemblies list types
    /// in any order.
    /// </summary>
    static void SortRegistries()
    {
        foreach (var observers in ModulesHandlingEvents.Values)
            observers.Sort((a, b) => string.CompareOrdinal(a.FullName, b.FullName));
        SortModules(AllEventsHandlers);
        SortModules(DeficitSources);

        var registry = GetSubTypes(typeof(Module));
        Type[] modules = [.. ModuleOrder.Sort(registry.Values)];
        registry.Clear();
        foreach (var module in modules)
            registry.Add(module.Name, module);
    }

    static void SortModules(List<Type> modules)
    {
        Type[] sorted = [.. ModuleOrder.Sort(modules)];
        modules.Clear();
        modules.AddRange(sorted);
    }

    static bool IsModule(Type type) => type.IsAssignableTo(typeof(Module));
}
