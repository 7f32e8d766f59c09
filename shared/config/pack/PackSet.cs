namespace Corvane;

/// <summary>The configuration that was created from a set of content files.</summary>
public sealed class PackSet
{
    readonly PackTexts _texts;
    readonly Dictionary<GameItemBase, PackNode> _nodes = new(ReferenceEqualityComparer.Instance);

    internal PackSet(PackTexts texts) => _texts = texts;

    /// <summary>All records except variants, which are found through their base records.</summary>
    public List<GameItemBase> Items { get; } = [];

    /// <summary>All languages, whether players can choose them or not.</summary>
    public List<Locale> Locales { get; } = [];

    /// <summary>One list of all records for each experiment group, with the variants that the players of this group get.</summary>
    public IEnumerable<IEnumerable<GameItemBase>> Groups => Items
        .SelectMany(item => item.variant?.variants ?? []).Select(variant => variant!.variant!.experimentId).Distinct()
        .Select(group => Items.Select(item => item.variant?.GetVariant(group) ?? item));

    internal void Add(GameItemBase item, PackNode node)
    {
        _nodes.Add(item, node);
        if (!VariantExtender.IsVariant(item))
            Items.Add(item);
    }

    /// <summary>Returns an instruction for developers on how to add a missing text of a record.</summary>
    public string HowToAdd(GameItemBase item, Lkey text) => _texts.HowToAdd(text, ErrorIn(item, "").File);

    /// <summary>Creates an error message with the record's file and line.</summary>
    public PackError ErrorIn(GameItemBase item, string message) =>
        _nodes.TryGetValue(item, out var node) ? new(node.File, node.Line, message) : new("", 0, $"{item.name}: {message}");
}
