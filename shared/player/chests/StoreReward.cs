namespace Corvane;

/// <summary>Given at a level to players who installed certain versions from a certain store.</summary>
public class StoreReward
{
    public int level;

    /// <summary>The start of the versions that count, such as 1.40.</summary>
    public string version = "";

    public StoreType store;
    public ItemStack[] awards = [];

    /// <summary>Whether the version agrees with <see cref="version"/> as far as both go.</summary>
    public bool GameVersionAvailable(string? installVersion) =>
        (installVersion ?? "").Split('.').Zip(version.Trim().Split('.')).All(parts => parts.First == parts.Second);
}
