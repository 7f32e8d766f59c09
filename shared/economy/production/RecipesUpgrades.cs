namespace Corvane;

/// <summary>The upgrades bought for one factory's recipes.</summary>
[SharedSerializable]
public sealed class RecipesUpgrades
{
    internal int level = 1;

    /// <summary>Steps bought of each upgrade.</summary>
    internal FileIdCollection<int> stepsByUpgrade = new();

    /// <summary>When each step of shorter duration was bought, oldest first.</summary>
    internal List<Timestamp> durationUpgradeTime = [];
}
