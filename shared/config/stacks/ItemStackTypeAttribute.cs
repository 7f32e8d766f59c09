namespace Corvane;

/// <summary>Marks a class whose records players can own in stacks, and gives the type of those stacks. Derived classes inherit the mark.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ItemStackTypeAttribute(StackType stackType, ResourceType resourceType) : ReflectionInitAttribute
{
    public StackType StackType { get; } = stackType;
    public ResourceType ResourceType { get; } = resourceType;
}
