namespace Corvane;

/// <summary>Refers to a folder of assets.</summary>
public sealed class FolderReference
{
    public string guid = "";
}
