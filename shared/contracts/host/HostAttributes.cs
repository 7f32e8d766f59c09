namespace Corvane;

/// <summary>Tells a host, such as a game server, whether it may use the marked interface of the shared logic.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class PublicContextAttribute(bool isPublic) : Attribute
{
    public bool IsPublic { get; } = isPublic;
}

/// <summary>Lists the classes in an assembly through which a host, such as a game server, uses the shared logic.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class SharedLogicAttribute(params Type[] types) : Attribute
{
    public IReadOnlyList<Type> Types { get; } = types;
}
