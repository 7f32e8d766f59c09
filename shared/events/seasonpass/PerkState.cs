namespace Corvane;

/// <summary>An active perk.</summary>
[SharedSerializable]
public sealed class PerkState
{
    public int level { get; internal set; }

    public PerkData? data { get; internal set; }

    /// <summary>What gave the perk, and takes it away when it ends.</summary>
    public ItemId source { get; internal set; }
}

/// <summary>Active perks, at most one of a type.</summary>
public sealed class PerkCollection : EnumStringCollection<PerkType, PerkState>;
