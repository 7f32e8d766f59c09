using System.Reflection;

namespace Engine;

/// <summary>A class or method that builds objects and is registered with <see cref="TemplateAttribute"/>.</summary>
/// <param name="Name">The name under which it is registered.</param>
/// <param name="Source">The class or method.</param>
sealed record Template(string Name, MemberInfo Source)
{
    /// <summary>The type of the data that the builder needs, or null if it needs none.</summary>
    public Type? Record { get; } = RecordOf(Name, Source);

    public async Task<SceneObject> Build(TemplateEntry? entry)
    {
        if (entry != null && Record == null && entry.HasData)
            throw new AssetException(entry.Name, $"template '{Name}' takes no data.");
        if (entry == null && Record != null)
            throw new AssetException(Name, $"this template needs data of type {Record.Name}, so it can only be built from an entry in a pack.");

        object?[] arguments = Record == null ? [] : [entry!.DataAs(Record)];
        object? result = Source is MethodInfo method
            ? method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, arguments, null)
            : Activator.CreateInstance(
                (Type)Source, BindingFlags.DoNotWrapExceptions | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance, null, [], null);
        if (result is Task task)
        {
            await task;
            result = task.GetType().GetProperty(nameof(Task<>.Result))!.GetValue(task);
        }
        return result as Component ?? throw new AssetException(Name, "the template built nothing.");
    }

    static Type? RecordOf(string name, MemberInfo source)
    {
        if (source is Type type)
            return IsComponent(type) && !type.IsAbstract && !type.ContainsGenericParameters
                && type.GetConstructor(BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance, []) != null
                    ? null
                    : throw Unfit("a component class with a constructor that has no parameters");
        var method = (MethodInfo)source;
        var parameters = method.GetParameters();
        var result = method.ReturnType is { IsGenericType: true } task && task.GetGenericTypeDefinition() == typeof(Task<>)
            ? task.GetGenericArguments()[0]
            : method.ReturnType;
        return method.IsStatic && IsComponent(result) && parameters.Length <= 1
            ? parameters.FirstOrDefault()?.ParameterType
            : throw Unfit("a static method with at most one parameter that returns a component");

        InvalidOperationException Unfit(string wanted) =>
            new($"Template '{name}' is declared on {source.DeclaringType?.Name}.{source.Name}, which isn't {wanted}.");
    }

    static bool IsComponent(Type type) => type.IsAssignableTo(typeof(Component));
}
