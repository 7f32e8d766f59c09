namespace Corvane;

/// <summary>
/// Names the serializer class of a type: a generic class with one type parameter, closed over the marked type.
/// Derived classes inherit the mark, and each gets a serializer of its own.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class CustomSerializer(Type serializerType) : Attribute
{
    public readonly Type serializerType = serializerType;
}
