/*
 * Draws a row for each currency in the inventory except EventHP, and turns clicks into requests
 * for the difference to the wanted amount.
 */
using Corvane.Services;

namespace Cheats.Widgets;

public sealed class CurrencyCheats() : BaseCheatWidget("Currency cheats", weight: 3)
{
    static readonly int[] Steps = [1, 100, 1000];

    /// <summary>The amounts that the developer has typed but not applied yet.</summary>
    readonly Dictionary<CurrencyType, int> _amountByCurrency = [];

    protected override void OnDraw(DebugGui gui)
    {
        foreach (var (type, currency) in Inventory.InstanceReadonly.currency)
            if (type != CurrencyType.EventHP)
                DrawRow(gui, type, currency.Count);
    }

    void DrawRow(DebugGui gui, CurrencyType type, int count)
    {
        using var row = gui.BeginHorizontalWithLabel(type.ToString(), LabelWidth);
        int typed = _amountByCurrency.GetValueOrDefault(type, count);
        int target = gui.IntField(typed, FieldWidth);
        // Stored only after an edit, so that an untouched field keeps following the current count.
        if (target != typed)
            _amountByCurrency[type] = target;
        // With a count of 300, typing 1000 awards 700, and typing 100 spends 200.
        if (CheatButton(gui, "Set"))
            Change(type, target - count).Forget();
        // Adds to the current count, not to the typed number.
        foreach (int step in Steps)
            if (CheatButton(gui, $"+{step}"))
                Change(type, step).Forget();
        if (CheatButton(gui, "Reset"))
            Change(type, -count).Forget();
    }

    async Task Change(CurrencyType type, int amount)
    {
        if (amount > 0)
            await new Cheat.Award { values = [ItemStack.Currency(type, amount)] };
        else if (amount < 0)
            await new Cheat.Spend { values = [ItemStack.Currency(type, -amount)] };
        // Also reached for an amount of 0, which sends no request. If a request throws, the typed
        // number stays.
        _amountByCurrency.Remove(type);
    }
}
