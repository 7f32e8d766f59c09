namespace Corvane;

/// <summary>A set of assets whose bundles are loaded together. The set is stored as an asset of its own.</summary>
public sealed class BundlerLoadingPack : DataAsset, ILoadingPack
{
    public string[] guids = [];

    string[] ILoadingPack.Guids
    {
        get => guids;
        set => guids = value;
    }

    public bool IncludeInBuild => false;
}
