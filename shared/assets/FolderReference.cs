namespace Corvane;

/// <summary>Names a folder of assets.</summary>
public sealed class FolderReference
{
    public string guid = "";
}
