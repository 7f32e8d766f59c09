namespace Corvane;

/// <summary>A group of assets whose bundles are downloaded together when the game starts.</summary>
public interface ILoadingPack
{
    string[] Guids { get; set; }

    bool IncludeInBuild { get; }
}

/// <summary>A group of assets from one folder.</summary>
public interface IFolderLoadingPack : ILoadingPack
{
    FolderReference Folder { get; }
}
