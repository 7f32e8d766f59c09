namespace Corvane;

/// <summary>How the configuration editor shows the components of a container.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ContainerConfigAttribute : Attribute
{
    public static readonly ContainerConfigAttribute Default = new();

    public bool allowDeletion = true;
    public bool allowReorder = true;
    public bool allowTypeChange;
    public bool groupComponents;
    public string? renameHeader;
}
