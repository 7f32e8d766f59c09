namespace Corvane;

/// <summary>Marks a class whose records players can own in stacks, and gives the type of the stacks. Derived classes inherit the attribute.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ItemStackTypeAttribute(StackType stackType, ResourceType resourceType) : ReflectionInitAttribute
{
    public StackType StackType { get; } = stackType;
    public ResourceType ResourceType { get; } = resourceType;
}
