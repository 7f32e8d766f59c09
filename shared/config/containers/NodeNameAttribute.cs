namespace Corvane;

/// <summary>How the graph editor's menu names a kind of node.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class NodeNameAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
