namespace Corvane;

/// <summary>A perk that is active for the player, with its current level.</summary>
[SharedSerializable]
public sealed class PerkState
{
    public int level { get; internal set; }

    public PerkData? data { get; internal set; }

    /// <summary>The record that has given the perk to the player, such as a season. The perk ends with it.</summary>
    public ItemId source { get; internal set; }
}

/// <summary>The player's active perks. There is at most one of each type.</summary>
public sealed class PerkCollection : EnumStringCollection<PerkType, PerkState>;
