namespace Corvane;

/// <summary>Says whether hosts outside of the shared logic may use a context.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class PublicContextAttribute(bool isPublic) : Attribute
{
    public bool IsPublic { get; } = isPublic;
}

/// <summary>Names the context classes of a shared-logic assembly to its host.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class SharedLogicAttribute(params Type[] types) : Attribute
{
    public IReadOnlyList<Type> Types { get; } = types;
}
