namespace Corvane;

/// <summary>Registers the marked class and its derived classes as subtypes of <paramref name="baseType"/>, so that they can be found by name.</summary>
/// <remarks>Abstract classes aren't registered.</remarks>
[AttributeUsage(AttributeTargets.Class)]
public sealed class MapSubTypesAttribute(Type baseType) : ReflectionInitAttribute
{
    public Type baseType { get; } = baseType;
}
