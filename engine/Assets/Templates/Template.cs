using System.Reflection;

namespace Engine;

/// <summary>A class or method that builds objects and is registered with <see cref="TemplateAttribute"/>.</summary>
/// <param name="Name">The name under which it is registered.</param>
/// <param name="Source">The class or method.</param>
sealed record Template(string Name, MemberInfo Source)
{
    const BindingFlags AnyInstance = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance;

    /// <summary>The type of the data that the builder needs, or null if it needs none.</summary>
    public Type? DataType { get; } = DataTypeOf(Name, Source);

    /// <summary>Builds a new object.</summary>
    /// <param name="entry">The entry of a pack that names this template and may contain data for it. Null if the template itself was requested.</param>
    public async Task<SceneObject> Build(TemplateEntry? entry)
    {
        if (entry != null && DataType == null && entry.HasData)
            throw new AssetException(entry.Name, $"template '{Name}' takes no data.");
        if (entry == null && DataType != null)
            throw new AssetException(Name, $"this template needs data of type {DataType.Name}, so it can only be built from an entry in a pack.");

        // If data is needed, there is an entry: the test above has ensured it.
        object? result = Create(DataType == null ? [] : [entry!.DataAs(DataType)]);
        // Methods can be asynchronous, to load what the object needs.
        if (result is Task task)
        {
            await task;
            result = task.GetType().GetProperty(nameof(Task<>.Result))!.GetValue(task);
        }
        var component = result as Component ?? throw new AssetException(Name, "the template built nothing.");
        return component.Object;
    }

    /// <summary>Calls the method or the constructor. Returns a component, or the task that creates it.</summary>
    object? Create(object?[] arguments) => Source is MethodInfo method
        ? method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, arguments, null)
        : Activator.CreateInstance((Type)Source, BindingFlags.DoNotWrapExceptions | AnyInstance, null, [], null);

    /// <summary>Returns the type of the data for a builder.</summary>
    /// <exception cref="InvalidOperationException">The class or method can't be a template.</exception>
    static Type? DataTypeOf(string name, MemberInfo source)
    {
        if (source is Type type)
            return CanBuild(type) ? null : throw Unfit("a component class with a constructor that has no parameters");
        var method = (MethodInfo)source;
        return CanBuild(method)
            ? method.GetParameters().FirstOrDefault()?.ParameterType
            : throw Unfit("a static method with at most one parameter that returns a component");

        InvalidOperationException Unfit(string wanted) =>
            new($"Template '{name}' is declared on {source.DeclaringType?.Name}.{source.Name}, which isn't {wanted}.");
    }

    static bool CanBuild(Type type)
    {
        bool canCreate = !type.IsAbstract && !type.ContainsGenericParameters && type.GetConstructor(AnyInstance, []) != null;
        return canCreate && IsComponent(type);
    }

    static bool CanBuild(MethodInfo method)
    {
        var result = method.ReturnType;
        bool isAsync = result.IsGenericType && result.GetGenericTypeDefinition() == typeof(Task<>);
        if (isAsync)
            result = result.GetGenericArguments()[0];
        return method.IsStatic && method.GetParameters().Length <= 1 && IsComponent(result);
    }

    static bool IsComponent(Type type) => type.IsAssignableTo(typeof(Component));
}
