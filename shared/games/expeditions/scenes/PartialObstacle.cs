namespace Corvane;

/// <summary>An obstacle that isn't cleared yet because the player has paid only a part of its price.</summary>
[SharedSerializable]
public sealed class PartialObstacle
{
    public int energySpent { get; internal set; }

    /// <summary>The part of the obstacle's reward that the player has already received.</summary>
    public List<ItemStack> awardsTaken { get; internal set; } = [];

    internal void Repair() => awardsTaken ??= [];
}
