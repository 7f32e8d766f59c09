namespace Corvane;

/// <summary>The name of a node class in the menu of the designers' graph editor.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class NodeNameAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
