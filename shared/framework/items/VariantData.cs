namespace Corvane;

/// <summary>Something that A/B tests may replace.</summary>
public interface IVariant
{
    VariantData? Variant { get; }
}

/// <summary>What links an item with its variants: the item lists them, and each names the test group that it serves.</summary>
public sealed class VariantData
{
    /// <summary>The variants of this item. Entries may be empty.</summary>
    public GameItemBase?[]? variants;

    /// <summary>The group that a variant serves; 0 for an item that is no variant.</summary>
    public ulong abtestId;

    public ExperimentId experimentId
    {
        get => (ExperimentId)abtestId;
        set => abtestId = (ulong)value;
    }

    public bool HasVariant => variants != null && variants.Any(item => item is not null);

    public GameItemBase? GetVariant(ExperimentId experiment) =>
        variants?.FirstOrDefault(item => item is IVariant candidate && candidate.Variant!.experimentId == experiment);

    public void AddVariant(GameItemBase item) => variants = [.. variants ?? [], item];
}
