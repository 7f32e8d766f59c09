namespace Corvane;

/// <summary>Finds the form of an item that the current player's A/B tests ask for.</summary>
public static partial class VariantExtender
{
    /// <summary>Whether an item is a variant of another one.</summary>
    public static bool IsVariant(GameItemBase? item) => item?.variant is { abtestId: not 0 };

    /// <inheritdoc cref="IsVariant(GameItemBase?)"/>
    public static bool IsVariant(IVariant variant) => variant.Variant is { abtestId: not 0 };
}
