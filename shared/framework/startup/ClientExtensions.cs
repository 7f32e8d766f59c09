using System.Reflection;

namespace Corvane;

/// <summary>Sets the fields that are marked with <see cref="InjectClientExtensionAttribute"/>, through which the rules call methods of the client.</summary>
static class ClientExtensions
{
    const BindingFlags AnyStatic = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Sets the marked fields of one type. The start-up scan calls this for each type, if the client has passed methods.</summary>
    /// <param name="type">The type with the fields. Only fields for delegates count.</param>
    /// <param name="methods">The client's methods, by the type with the field and the name of the field.</param>
    /// <exception cref="TypeInitializationException">There is no method for a field, or its signature differs.</exception>
    public static void Bind(Type type, Dictionary<(Type type, string name), MethodInfo> methods)
    {
        foreach (var field in type.GetFields(AnyStatic))
            if (field.FieldType.IsAssignableTo(typeof(Delegate)) && field.IsDefined(typeof(InjectClientExtensionAttribute)))
                field.SetValue(null, FindMethod(type, field, methods));
    }

    static Delegate FindMethod(Type type, FieldInfo field, Dictionary<(Type type, string name), MethodInfo> methods)
    {
        if (!methods.TryGetValue((type, field.Name), out var method))
            throw Failure("Extension method not found");
        try
        {
            return method.CreateDelegate(field.FieldType);
        }
        catch (ArgumentException exception)
        {
            throw Failure("Signature does not match", exception);
        }

        // The exception expects the name of a type. Its message is therefore: "The type initializer for 'Unable to link…' threw an exception."
        TypeInitializationException Failure(string reason, Exception? cause = null) =>
            new($"Unable to link auto delegate {type.Name}.{field.Name}: {reason}", cause);
    }
}
