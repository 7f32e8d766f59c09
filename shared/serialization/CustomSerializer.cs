namespace Corvane;

/// <summary>Sets the serializer for a type and all types that derive from it.</summary>
/// <param name="serializerType">A generic class, such as <c>typeof(MySerializer&lt;&gt;)</c>. Its type parameter is the type to serialize.</param>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class CustomSerializer(Type serializerType) : Attribute
{
    public readonly Type serializerType = serializerType;
}
