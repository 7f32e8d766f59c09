namespace Corvane;

/// <summary>Assets whose bundles are fetched together before a feature opens.</summary>
public interface ILoadingPack
{
    string[] Guids { get; set; }

    bool IncludeInBuild { get; }
}

/// <summary>All assets of a folder.</summary>
public interface IFolderLoadingPack : ILoadingPack
{
    FolderReference Folder { get; }
}
