namespace Corvane;

/// <summary>Sets the serializer for a type: a generic class whose type parameter is the marked type.</summary>
/// <remarks>Derived classes inherit the attribute, but each has a serializer of its own.</remarks>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class CustomSerializer(Type serializerType) : Attribute
{
    public readonly Type serializerType = serializerType;
}
