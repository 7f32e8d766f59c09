using System.Diagnostics.CodeAnalysis;
using Corvane.Modules;

namespace Corvane;

public static partial class VariantExtender
{
    /// <summary>Returns the record with the changes of the current player's experiments. If several change it, the one with the lowest id applies.</summary>
    /// <remarks>Called at each access to the configuration, so this must be fast for records without variants.</remarks>
    [return: NotNullIfNotNull(nameof(item))]
    public static T? ToVariant<T>(this T? item) where T : GameItemBase =>
        item?.variant?.variants is null ? item : FindVariant(item);

    /// <summary>Returns the record with the changes for one group of an experiment.</summary>
    [return: NotNullIfNotNull(nameof(item))]
    public static T? ToVariant<T>(this T? item, ExperimentId testId) where T : GameItemBase =>
        (T?)item?.variant?.GetVariant(testId) ?? item;

    /// <summary>Returns the base record of a variant, or the record itself if it isn't a variant.</summary>
    public static T? Owner<T>(this T item) where T : GameItemBase => IsVariant(item) ? GameData.Raw<T>(item.itemId) : item;

    static T FindVariant<T>(T item) where T : GameItemBase
    {
        // During a login, there may be no profile yet, or only one without experiments.
        if (Profile.current is not { } player || !player.HasModule(typeof(Experiments)))
            return item;
        foreach (var id in Experiments.InstanceReadonly.active)
            if (item.variant!.GetVariant(id) is { } variant)
                return (T)variant;
        return item;
    }
}
