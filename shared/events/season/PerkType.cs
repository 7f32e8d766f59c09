namespace Corvane;

/// <summary>The value that a perk improves. Profiles store the names, so they must not change.</summary>
public enum PerkType
{
    None = 0,
    StorageLimit = 1,
    BlastEnergyLimit = 2,
    BuildDuration = 3,
    OrderMoney = 4,
    FieldDuration = 5,
}
