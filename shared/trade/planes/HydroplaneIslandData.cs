namespace Corvane;

/// <summary>An island to which hydroplanes fly.</summary>
public class HydroplaneIslandData : GameItem, IHasPrerequisites
{
    public class HydroplaneAward
    {
        public int expForEachItem;
        public ItemStack award;

        /// <summary>The chance that a flight brings the item, in percent. At least one item of each island must have 100.</summary>
        /// <remarks>The real chance is one percentage point higher, because a random number from 0 to 99 may also be equal to the weight.</remarks>
        public int weight;
    }

    [NamedAfterRecord]
    public AssetReferenceSprite image = new();

    public HydroplaneAward[] award = [];
    public int requiredLevel;

    /// <summary>The time from the purchase of the island until planes can fly there.</summary>
    public Duration unlockTime;

    public ItemStack[] islandCost = [];
    public ItemStack[] flyCost = [];
    public Duration deliveryTime;

    /// <summary>Whether the island is available from the start and doesn't have to be bought.</summary>
    public bool allowOnStart;

    public Requirement? GetRequirement() => Requirement.Level(requiredLevel, CompareType.GreaterOrEqual);

    public override void PreValidate(Validation.Context context) =>
        context.AddUsage(award.Select(award => award.award), this, requiredLevel, required: false);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (!award.Any(award => award.weight >= 100))
            result.Invalid(nameof(award), "Хотябы один айтем должен иметь 100% вероятность выпадения");
    }
}
