using System.Reflection;

namespace Corvane;

/// <summary>Marks a static delegate field of the rules, through which they call a function of the client.</summary>
/// <remarks>
/// Start-up sets the field from <see cref="ReflectionInitializationContext.extensionDelegates"/>, by its name. No field is marked at the moment.
/// </remarks>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InjectClientExtensionAttribute : Attribute
{
    const BindingFlags AnyStatic = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Sets the marked fields of a type. The start-up scan calls this for each type. Fields that aren't delegates are ignored.</summary>
    /// <param name="functions">The client's functions, by the type with the field and the name of the field.</param>
    /// <exception cref="TypeInitializationException">There is no function for a field, or its signature differs.</exception>
    internal static void Bind(Type type, Dictionary<(Type type, string name), MethodInfo> functions)
    {
        foreach (var field in type.GetFields(AnyStatic))
            if (field.FieldType.IsAssignableTo(typeof(Delegate)) && field.IsDefined(typeof(InjectClientExtensionAttribute)))
                field.SetValue(null, FindFunction(type, field, functions));
    }

    static Delegate FindFunction(Type type, FieldInfo field, Dictionary<(Type type, string name), MethodInfo> functions)
    {
        if (!functions.TryGetValue((type, field.Name), out var function))
            throw Failure("Extension method not found");
        try
        {
            return function.CreateDelegate(field.FieldType);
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
