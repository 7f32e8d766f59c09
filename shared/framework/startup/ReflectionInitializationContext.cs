namespace Corvane;

/// <summary>The additions of a program to the scan of all types at start-up, passed to <see cref="SharedStartup.Run"/>.</summary>
public sealed class ReflectionInitializationContext
{
    /// <summary>Extension methods of the client, by the type that they extend and their name. Null if there are none.</summary>
    /// <remarks>The scan assigns them to the fields with an <see cref="InjectClientExtensionAttribute"/>.</remarks>
    public Dictionary<(Type type, string name), System.Reflection.MethodInfo>? extensionDelegates;

    /// <summary>Called for each <see cref="ReflectionInitAttribute"/> that the scan doesn't handle itself, except on modules. Can be null.</summary>
    public Action<Type, ReflectionInitAttribute>? attributeHandler;
}
