namespace Corvane.Services;

/// <summary>Shows how many coins the player would need to buy everything that is available now.</summary>
sealed class DeficitDebug
{
    const float LabelWidth = 150;

    bool _isOpen;

    /// <summary>The prices of everything available. Null until the developer first opens this section, because all modules must be queried.</summary>
    Dictionary<DeficitSourceType, ItemStackCollection>? _collections;

    public void DrawGUI(DebugGui gui)
    {
        if (gui.Button("Money deficit info"))
            _isOpen = !_isOpen;
        if (!_isOpen)
            return;
        if (gui.Button("Force recalculate deficit") || _collections == null)
            _collections = DeficitCalculator.CalculateDeficit();
        int money = Inventory.InstanceReadonly.money, total = 0;
        foreach (var (type, missing) in _collections)
        {
            int amount = missing[ItemStackCurrency.Money];
            total += amount;
            gui.DualLabel($"    At {type}", $"{amount}", LabelWidth);
        }
        gui.DualLabel("    ----------------------", "", LabelWidth);
        gui.DualLabel("    Total:", $"{total}", LabelWidth);
        gui.DualLabel("Available prosperity", $"{ItemsMap.Instance.CurrentMaxProsperity}", LabelWidth);
        gui.DualLabel("Money:", $"{money}", LabelWidth);
        gui.DualLabel("Money deficit:", $"{money} - {total} = {money - total}", LabelWidth);
    }
}
