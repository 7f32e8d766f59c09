namespace Corvane;

/// <summary>A reward at a certain level, for players who installed the game from a certain app store.</summary>
public class StoreReward
{
    public int level;

    /// <summary>The version with which the player must have installed the game. "1.40" also includes 1.40.3.</summary>
    public string version = "";

    public StoreType store;
    public ItemStack[] awards = [];

    /// <summary>Whether players who installed the game in the given version get the reward. The reward's version "1.40" also includes 1.40.3.</summary>
    public bool GameVersionAvailable(string? installVersion) =>
        (installVersion ?? "").Split('.').Zip(version.Trim().Split('.')).All(parts => parts.First == parts.Second);
}
