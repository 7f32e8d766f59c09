namespace Corvane;

/// <summary>What a perk improves. Profiles store the names.</summary>
public enum PerkType
{
    None = 0,
    StorageLimit = 1,
    BlastEnergyLimit = 2,
    BuildDuration = 3,
    OrderMoney = 4,
    FieldDuration = 5,
}
