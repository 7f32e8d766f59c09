namespace Corvane;

/// <summary>The configuration that a set of content files makes.</summary>
public sealed class PackSet
{
    readonly Dictionary<GameItemBase, PackNode> _places = new(ReferenceEqualityComparer.Instance);

    /// <summary>Ready for the loader of the shared logic. Variants are reached through their base items.</summary>
    public List<GameItemBase> Items { get; } = [];

    internal void Add(GameItemBase item, PackNode place)
    {
        Items.Add(item);
        _places.Add(item, place);
    }

    /// <summary>A mistake that a later check found in an item, with the place where the item stands.</summary>
    public PackError ErrorIn(GameItemBase item, string message) =>
        _places.TryGetValue(item, out var place) ? new(place.File, place.Line, message) : new("", 0, $"{item.name}: {message}");
}
