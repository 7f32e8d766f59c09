namespace Corvane;

/// <summary>Lets a program take part in the scan of all types that runs at start-up.</summary>
public sealed class ReflectionInitializationContext
{
    /// <summary>
    /// Extension methods of the client, by the type that they extend and their name. They are assigned to fields with
    /// <see cref="InjectClientExtensionAttribute"/>.
    /// </summary>
    public Dictionary<(Type type, string name), System.Reflection.MethodInfo>? extensionDelegates;

    /// <summary>Called for each <see cref="ReflectionInitAttribute"/> that the scan doesn't handle itself, except on modules.</summary>
    public Action<Type, ReflectionInitAttribute>? attributeHandler;
}
