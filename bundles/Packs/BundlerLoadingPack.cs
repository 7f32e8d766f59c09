namespace Corvane;

/// <summary>A loading pack that is a data asset of its own.</summary>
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
