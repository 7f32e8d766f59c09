namespace Corvane;

/// <summary>Determines whether hosts outside of the shared logic may use a context.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class PublicContextAttribute(bool isPublic) : Attribute
{
    public bool IsPublic { get; } = isPublic;
}

/// <summary>Tells the host which context classes an assembly of the shared logic contains.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class SharedLogicAttribute(params Type[] types) : Attribute
{
    public IReadOnlyList<Type> Types { get; } = types;
}
