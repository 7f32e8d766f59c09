using System.Reflection;
using System.Runtime.CompilerServices;

namespace Corvane;

/// <summary>Finds the program's types by their attributes and interfaces, with one scan at start-up.</summary>
/// <remarks>
/// This file contains the scan, and the subtypes that can be found by name, such as all requests. ReflectionInitialization.Modules.cs contains what the scan
/// finds out about modules.
/// </remarks>
public static partial class ReflectionInitialization
{
    /// <summary>The subtypes of each base class by name. A <see cref="MapSubTypesAttribute"/> marks the base classes.</summary>
    /// <remarks>
    /// Never cleared, because other code can get a dictionary before the scan fills it, and keep it. The lock protects only the list of base classes, to which
    /// any thread can add one by asking for its subtypes. The subtypes themselves change only during the scan, before other threads use them.
    /// </remarks>
    static readonly Dictionary<Type, Dictionary<string, Type>> PolymorphicTypes = [];

    /// <summary>Scans all types of the program. Called only by <see cref="SharedStartup"/>.</summary>
    public static void Initialize(ReflectionInitializationContext? context)
    {
        var assemblies = ProjectAssemblies.ReferringTo(typeof(ReflectionInitAttribute).Assembly);
        Logger.Current.Log("Project assemblies: "
            + string.Join("\n", assemblies.Select(assembly => $"{assembly.GetName().Name} => {assembly.Location}")));

        ClearModules();
        foreach (var type in assemblies.SelectMany(assembly => assembly.GetTypes()))
            if (!type.ContainsGenericParameters)
                TryRegister(type, context);
        SortModules();
    }

    /// <summary>Returns the subtypes of a class by name. If it is called before the scan, the scan fills the dictionary later.</summary>
    /// <remarks>This is the registry itself, so callers must not change it.</remarks>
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

    /// <summary>Returns the name under which a subtype is registered. For a nested class, it starts with the name of the outer class: "Blast.Start".</summary>
    public static string GetTypeName(Type type) =>
        type.DeclaringType == null ? type.Name : $"{type.DeclaringType.Name}.{type.Name}";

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
                HandleMark(type, mark, context?.attributeHandler);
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

    /// <summary>Does what an attribute of a type asks for.</summary>
    /// <param name="otherMarks">Handles attributes that the scan doesn't know. Not called for modules.</param>
    static void HandleMark(Type type, ReflectionInitAttribute mark, Action<Type, ReflectionInitAttribute>? otherMarks)
    {
        if (mark is InitializeTypeAttribute)
            RunClassConstructor(type);
        else if (mark is MapSubTypesAttribute map)
            RegisterSubType(type, map.baseType);
        else if (IsModule(type))
            RegisterModuleMark(type, mark);
        else
            otherMarks?.Invoke(type, mark);
    }

    static void RegisterSubType(Type type, Type baseType)
    {
        if (!type.IsAbstract)
            GetSubTypes(baseType)[GetTypeName(type)] = type;
    }
}
