namespace Corvane.Services;

/// <summary>Provides the contents of a grid window in the console: items in categories, each with a text and an optional picture.</summary>
public abstract class WindowContextWithCategory<TItem> where TItem : notnull
{
    readonly Dictionary<TItem, (Sprite? Picture, string Text)> _contentByItem = [];
    readonly OrderedDictionary<string, List<TItem>> _itemsByCategory = new();

    public abstract int ColCount { get; }

    public abstract Vector2 ItemSize { get; }

    /// <summary>The names of the categories, in the order in which they were added.</summary>
    public IReadOnlyList<string> Categories => [.. _itemsByCategory.Keys];

    public IReadOnlyList<TItem> GetItems(string category) => _itemsByCategory.TryGetValue(category, out var items) ? items : [];

    public (Sprite? Picture, string Text) GetContent(TItem item) =>
        _contentByItem.TryGetValue(item, out var known) ? known : _contentByItem[item] = CreateContent(item);

    protected abstract (Sprite? Picture, string Text) CreateContent(TItem item);

    protected List<TItem> AddCategory(string category, IEnumerable<TItem> items)
    {
        List<TItem> added = [.. items];
        _itemsByCategory.Add(category, added);
        return added;
    }

    protected void AddItem(TItem item, string category)
    {
        if (!_itemsByCategory.TryGetValue(category, out var items))
            items = AddCategory(category, []);
        items.Add(item);
    }

    protected void Clear()
    {
        _contentByItem.Clear();
        _itemsByCategory.Clear();
    }
}

/// <summary>Provides game records as the contents of a grid window.</summary>
public abstract class ItemsWindowContext : WindowContextWithCategory<GameItem>
{
    public override int ColCount => 8;

    public override Vector2 ItemSize => new(92, 118);

    protected override (Sprite? Picture, string Text) CreateContent(GameItem item) => (item.icon.GetIconSprite(), $"{item.caption}\n({item.assetName})");
}
