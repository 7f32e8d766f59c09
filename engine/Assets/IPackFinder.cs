namespace Engine;

/// <summary>Knows of packs that aren't mounted yet, and mounts them when something of theirs is asked for.</summary>
public interface IPackFinder
{
    /// <summary>Whether a pack holds something of that name.</summary>
    bool Has(string name);

    /// <summary>Null when no pack holds the name.</summary>
    Task<AssetPack?> FindAsync(string name);
}
