using System.Diagnostics.CodeAnalysis;
using Corvane.Modules;

namespace Corvane;

public static partial class VariantExtender
{
    /// <summary>
    /// The item as the current player's experiments make it. Of several experiments that change it, the one counts
    /// that the player joined first.
    /// </summary>
    /// <remarks>Runs at each reading of the configuration: an item without variants must cost nothing.</remarks>
    [return: NotNullIfNotNull(nameof(item))]
    public static T? ToVariant<T>(this T? item) where T : GameItemBase =>
        item?.variant?.variants is null ? item : FindVariant(item);

    /// <summary>The item as one group of an experiment sees it.</summary>
    [return: NotNullIfNotNull(nameof(item))]
    public static T? ToVariant<T>(this T? item, ExperimentId testId) where T : GameItemBase =>
        (T?)item?.variant?.GetVariant(testId) ?? item;

    /// <summary>The item that a variant stands for; any other item itself.</summary>
    public static T? Owner<T>(this T item) where T : GameItemBase => IsVariant(item) ? GameData.Raw<T>(item.itemId) : item;

    static T FindVariant<T>(T item) where T : GameItemBase
    {
        // The login reads the configuration, too.
        if (Profile.current is not { } player || !player.HasModule(typeof(Experiments)))
            return item;
        foreach (var id in Experiments.InstanceReadonly.active)
            if (item.variant!.GetVariant(id) is { } variant)
                return (T)variant;
        return item;
    }
}
