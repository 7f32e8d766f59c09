namespace Corvane;

/// <summary>Finds the variant of a record that the current player's A/B tests select.</summary>
public static partial class VariantExtender
{
    /// <summary>Returns whether a record is a variant of another one.</summary>
    public static bool IsVariant(GameItemBase? item) => item?.variant is { abtestId: not 0 };

    /// <inheritdoc cref="IsVariant(GameItemBase?)"/>
    public static bool IsVariant(IVariant variant) => variant.Variant is { abtestId: not 0 };
}
