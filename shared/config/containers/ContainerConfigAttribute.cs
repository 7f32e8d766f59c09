namespace Corvane;

/// <summary>Tells design tools how to list the components of a record. The game ignores this attribute.</summary>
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
