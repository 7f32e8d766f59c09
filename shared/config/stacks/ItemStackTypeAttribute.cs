namespace Corvane;

/// <summary>Marks the configuration classes whose items can be owned in stacks, and says of which kind. Derived classes keep the mark.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ItemStackTypeAttribute(StackType stackType, ResourceType resourceType) : ReflectionInitAttribute
{
    public StackType StackType { get; } = stackType;
    public ResourceType ResourceType { get; } = resourceType;
}
