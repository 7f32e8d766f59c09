namespace Corvane;

/// <summary>Additions to the start-up scan, for example by the client.</summary>
public sealed class ReflectionInitializationContext
{
    /// <summary>
    /// Extension methods of the client, by the type that they extend and their name. They are assigned to fields with
    /// <see cref="InjectClientExtensionAttribute"/>.
    /// </summary>
    public Dictionary<(Type type, string name), System.Reflection.MethodInfo>? extensionDelegates;

    /// <summary>Called for attributes that the scan doesn't handle itself.</summary>
    public Action<Type, ReflectionInitAttribute>? attributeHandler;
}
