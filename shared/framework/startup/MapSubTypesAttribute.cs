namespace Corvane;

/// <summary>Enters every concrete class derived from the marked one into the registry of <paramref name="baseType"/>, by name.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class MapSubTypesAttribute(Type baseType) : ReflectionInitAttribute
{
    public Type baseType { get; } = baseType;
}
