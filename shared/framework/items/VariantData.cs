namespace Corvane;

/// <summary>An object that can have variants for A/B tests.</summary>
public interface IVariant
{
    VariantData? Variant { get; }
}

/// <summary>Links a record with its variants. The record lists them, and each variant names its test group.</summary>
public sealed class VariantData
{
    /// <summary>The variants of this record. Elements can be null.</summary>
    public GameItemBase?[]? variants;

    /// <summary>The test group that gets this variant, or 0 if the record isn't a variant.</summary>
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
