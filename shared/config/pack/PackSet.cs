namespace Corvane;

/// <summary>The configuration that a set of content files makes.</summary>
public sealed class PackSet
{
    readonly PackTexts _texts;
    readonly Dictionary<GameItemBase, PackNode> _places = new(ReferenceEqualityComparer.Instance);

    internal PackSet(PackTexts texts) => _texts = texts;

    /// <summary>Ready for the loader of the shared logic. Variants are reached through their base items.</summary>
    public List<GameItemBase> Items { get; } = [];

    /// <summary>What players have instead who belong to a group of an experiment: all items, for each group that changes any.</summary>
    public IEnumerable<IEnumerable<GameItemBase>> Groups => Items
        .SelectMany(item => item.variant?.variants ?? []).Select(variant => variant!.variant!.experimentId).Distinct()
        .Select(group => Items.Select(item => item.variant?.GetVariant(group) ?? item));

    internal void Add(GameItemBase item, PackNode place)
    {
        _places.Add(item, place);
        if (!VariantExtender.IsVariant(item))
            Items.Add(item);
    }

    /// <summary>What to do about an empty text of an item.</summary>
    public string HowToAdd(GameItemBase item, Lkey text) => _texts.HowToAdd(text, ErrorIn(item, "").File);

    /// <summary>A mistake that a later check found in an item, with the place where the item stands.</summary>
    public PackError ErrorIn(GameItemBase item, string message) =>
        _places.TryGetValue(item, out var place) ? new(place.File, place.Line, message) : new("", 0, $"{item.name}: {message}");
}
