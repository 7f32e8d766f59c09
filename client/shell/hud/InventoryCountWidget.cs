namespace Corvane.Gui.Shell;

/// <summary>The base class of counters for one kind of item or currency. Changes of the amount are animated.</summary>
public abstract class InventoryCountWidget : CounterWidget<Inventory>
{
    MessageTooltip? _tooltip;
    int? _shown;

    protected InventoryCountWidget(string icon, float width)
    {
        Counter = new Counter(icon, width) { Clicked = Explain };
        Counter.Object.Add(Group);
        Rect.Size = Counter.Rect.Size;
        Children = [Counter];
    }

    /// <summary>Whether the counter is invisible because another screen shows the same amount.</summary>
    public bool IsReplaced { set => Group.Alpha = value ? 0 : 1; }

    protected Counter Counter { get; }

    /// <summary>The opacity of the counter.</summary>
    protected CanvasGroup Group { get; } = new();

    protected sealed override Image Picture => Counter.Picture;

    /// <summary>The item or currency that the counter shows. Only the kind of the stack matters, not its amount.</summary>
    protected abstract ItemStack TargetStack { get; }

    protected abstract int Amount { get; }

    public void FadeTo(float alpha, float seconds) => Group.FadeTo(alpha, seconds).InRealTime();

    public override bool IsTarget(ItemStack stack) => TargetStack.EqualsType(stack);

    protected void Explain()
    {
        _tooltip ??= Object.GetAbove<UIScreen>()!.Object.AddChild(new MessageTooltip { position = TooltipPosition.Bottom });
        _tooltip.Show(Rect, TargetStack.GetExplanation() ?? TargetStack.GetName());
    }

    /// <summary>Shows the current amount without an animation, because the last amount on display may be out of date.</summary>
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
        Counter.Roll(amount, _shown == null ? 0 : .6f);
        _shown = amount;
    }
}
