namespace Corvane;

/// <summary>A spreadsheet row that shows a list of stacks, with one column for the amount of each item.</summary>
public sealed class DynamicItemsSheetRow(ItemStack[]? items = null) : IDynamicSheetRow
{
    sealed class ItemColumn
    {
        public required SheetColumnAttribute Attribute { get; init; }
        public required ItemData ItemData { get; init; }
        public required int Amount { get; set; }
    }

    readonly System.Collections.Generic.OrderedDictionary<string, ItemColumn> _columnsByName = [];

    /// <summary>Creates a column for each of the given items. Stacks of other items are lost when the row is written back into the configuration.</summary>
    public void SetAllowed(IEnumerable<ItemData> allowedItems)
    {
        foreach (var (index, item) in allowedItems.Index())
            _columnsByName.Add(item.itemIdAsString, new()
            {
                Attribute = new(item, index),
                ItemData = item,
                Amount = items?.FirstOrDefault(stack => stack.stackType == StackType.Item && stack.itemId == item.itemId).amount ?? 0,
            });
    }

    public IEnumerable<(SheetColumnAttribute Column, Type Type)> GetColumns() =>
        _columnsByName.Values.Select(column => (column.Attribute, typeof(int)));

    public object GetValue(string columnName) => _columnsByName[columnName].Amount;

    public void SetValue(string columnName, object value) => _columnsByName[columnName].Amount = (int)value;

    public IEnumerable<ItemStack> GetItems() =>
        _columnsByName.Values.Where(column => column.Amount != 0).Select(column => ItemStack.Item(column.ItemData, column.Amount));
}
