using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>Counts one thing of the wallet. The number runs to the new amount.</summary>
public abstract class InventoryCountWidget : ProfileWidget<Inventory>
{
    readonly Counter _counter;
    Tween? _roll;
    int? _shown;

    protected InventoryCountWidget(string icon, float width)
    {
        _counter = new Counter(icon, width);
        Rect.Size = _counter.Rect.Size;
        Children = [_counter];
    }

    protected abstract int Amount { get; }

    protected override void UpdateData()
    {
        int amount = Amount;
        if (_shown == amount)
            return;
        _roll?.Kill();
        _roll = _counter.Roll(_shown ?? amount, amount, _shown == null ? 0 : .6f);
        _shown = amount;
    }
}
