namespace Engine;

/// <summary>Finds packs that aren't mounted yet, and mounts them when one of their assets is requested.</summary>
public interface IPackFinder
{
    /// <summary>Whether a pack contains an asset of this name.</summary>
    bool Has(string name);

    /// <summary>Mounts the pack that contains an asset of this name, and returns the pack. Returns null if there is none.</summary>
    Task<AssetPack?> FindAsync(string name);

    /// <summary>Called when an asset is loaded from a mounted pack. The pack must stay mounted, even if all packs that depend on it are unmounted.</summary>
    void MarkUsed(string name);
}
