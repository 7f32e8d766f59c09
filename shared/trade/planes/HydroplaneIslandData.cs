namespace Corvane;

/// <summary>An island that hydroplanes fly to.</summary>
public class HydroplaneIslandData : GameItem, IHasPrerequisites
{
    public class HydroplaneAward
    {
        public int expForEachItem;
        public ItemStack award;

        /// <summary>The chance in percent that a flight may bring it. One award needs 100.</summary>
        public int weight;
    }

    [NamedAfterRecord]
    public AssetReferenceSprite image = new();

    public HydroplaneAward[] award = [];
    public int requiredLevel;

    /// <summary>From buying the island until planes can land.</summary>
    public Duration unlockTime;

    public ItemStack[] islandCost = [];
    public ItemStack[] flyCost = [];
    public Duration deliveryTime;

    /// <summary>Open from the start.</summary>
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
