namespace Corvane;

/// <summary>What the caller of the start-up scan adds to it.</summary>
public sealed class ReflectionInitializationContext
{
    /// <summary>
    /// Functions that the client offers to the shared logic, by the type of their first parameter and their name.
    /// </summary>
    public Dictionary<(Type type, string name), System.Reflection.MethodInfo>? extensionDelegates;

    /// <summary>Gets the marks that the scan doesn't act on itself.</summary>
    public Action<Type, ReflectionInitAttribute>? attributeHandler;
}
