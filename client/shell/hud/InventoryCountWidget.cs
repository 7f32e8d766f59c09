using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Shell;

/// <summary>Counts one thing of the wallet. The number runs to the new amount; what still flies here isn't in it.</summary>
public abstract class InventoryCountWidget : CounterWidget<Inventory>
{
    readonly CanvasGroup _group = new();
    MessageTooltip? _tooltip;
    Tween? _roll;
    int? _shown;

    protected InventoryCountWidget(string icon, float width)
    {
        Counter = new Counter(icon, width) { Clicked = Explain };
        Counter.Object.Add(_group);
        Rect.Size = Counter.Rect.Size;
        Children = [Counter];
    }

    /// <summary>Another screen shows the same, and this one is out of sight meanwhile.</summary>
    public bool IsReplaced { set => _group.Alpha = value ? 0 : 1; }

    protected Counter Counter { get; }

    protected sealed override Image Picture => Counter.Picture;

    /// <summary>What it counts. The amount doesn't matter.</summary>
    protected abstract ItemStack TargetStack { get; }

    protected abstract int Amount { get; }

    public void FadeTo(float alpha, float seconds) => _group.FadeTo(alpha, seconds).InRealTime();

    public override bool IsTarget(ItemStack stack) => TargetStack.EqualsType(stack);

    /// <summary>What it is good for.</summary>
    protected void Explain()
    {
        _tooltip ??= Object.GetAbove<UIScreen>()!.Object.AddChild(new MessageTooltip { position = TooltipPosition.Bottom });
        _tooltip.Show(Rect, TargetStack.GetExplanation() ?? TargetStack.GetName());
    }

    /// <summary>While it wasn't seen, nobody followed it: it begins with what there is.</summary>
    protected override void OnEnable()
    {
        _shown = null;
        base.OnEnable();
    }

    protected override void UpdateData()
    {
        int amount = Amount;
        if (_shown == amount)
            return;
        _roll?.Kill();
        _roll = Counter.Roll(amount, _shown == null ? 0 : .6f);
        _shown = amount;
    }
}
