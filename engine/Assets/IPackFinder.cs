namespace Engine;

/// <summary>Knows of packs that aren't mounted yet, and mounts them when something of theirs is asked for.</summary>
public interface IPackFinder
{
    /// <summary>Whether a pack holds something of that name.</summary>
    bool Has(string name);

    /// <summary>Null when no pack holds the name.</summary>
    Task<AssetPack?> FindAsync(string name);

    /// <summary>Somebody uses what a mounted pack holds under that name, perhaps one that only came along with another.</summary>
    void Keep(string name);
}
