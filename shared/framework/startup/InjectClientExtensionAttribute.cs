using System.Reflection;

namespace Corvane;

/// <summary>Marks a static delegate field. Start-up sets it from <see cref="ReflectionInitializationContext.extensionDelegates"/>, by its name.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InjectClientExtensionAttribute : Attribute
{
    const BindingFlags AnyStatic = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    internal static void Bind(Type type, Dictionary<(Type type, string name), MethodInfo> functions)
    {
        foreach (var field in type.GetFields(AnyStatic))
            if (field.FieldType.IsAssignableTo(typeof(Delegate)) && field.IsDefined(typeof(InjectClientExtensionAttribute)))
                field.SetValue(null, FindFunction(type, field, functions));
    }

    static Delegate FindFunction(Type type, FieldInfo field, Dictionary<(Type type, string name), MethodInfo> functions)
    {
        string link = $"Unable to link auto delegate {type.Name}.{field.Name}";
        if (!functions.TryGetValue((type, field.Name), out var function))
            throw new TypeInitializationException($"{link}: Extension method not found", null);
        try
        {
            return function.CreateDelegate(field.FieldType);
        }
        catch (ArgumentException exception)
        {
            throw new TypeInitializationException($"{link}: Signature does not match", exception);
        }
    }
}
