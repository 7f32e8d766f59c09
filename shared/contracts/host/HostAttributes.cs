namespace Corvane;

/// <summary>Tells hosts whether they may use the marked context interface.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class PublicContextAttribute(bool isPublic) : Attribute
{
    public bool IsPublic { get; } = isPublic;
}

/// <summary>Tells hosts which classes of an assembly implement the contexts, such as <see cref="IGameContext"/>.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class SharedLogicAttribute(params Type[] types) : Attribute
{
    public IReadOnlyList<Type> Types { get; } = types;
}
