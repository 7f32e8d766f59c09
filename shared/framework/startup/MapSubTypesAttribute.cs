namespace Corvane;

/// <summary>Registers all concrete classes derived from the marked one by name, as subtypes of <paramref name="baseType"/>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class MapSubTypesAttribute(Type baseType) : ReflectionInitAttribute
{
    public Type baseType { get; } = baseType;
}
