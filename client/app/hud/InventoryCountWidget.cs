/*
 * Rolls a counter to the `Amount` that a subclass reads from the profile. This happens when the
 * fake inventory changes, and when a flying stack is prepared or lands. A landing also punches the
 * picture, which is the point that stacks fly to.
 */
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>Counts one thing of the wallet. The number runs to the new amount; what still flies here isn't in it.</summary>
public abstract class InventoryCountWidget : ProfileWidget<Inventory>, ICounter
{
    readonly Counter _counter;
    Tween? _roll, _punch;
    int? _shown;

    protected InventoryCountWidget(string icon, float width)
    {
        _counter = new Counter(icon, width);
        Rect.Size = _counter.Rect.Size;
        Children = [_counter];
    }

    /// <summary>What it counts. The amount doesn't matter.</summary>
    protected abstract ItemStack TargetStack { get; }

    protected abstract int Amount { get; }

    public bool IsTarget(ItemStack stack) => TargetStack.EqualsType(stack);

    public virtual void PrepareFly(ItemStack stack) => UpdateData();

    public virtual void StartFly(ItemStack stack) { }

    public virtual void EndFly(ItemStack stack)
    {
        UpdateData();
        _punch?.Kill();
        _punch = DropSystem.GetPunchTween(_counter.Picture);
    }

    public Vector2 GetFlyDestination() => _counter.Picture.Rect.ScreenAt(.5f, .5f);

    protected override void OnEnable()
    {
        base.OnEnable();
        FakeInventory.OnChanged += UpdateData;
        OwnWhileEnabled(() => FakeInventory.OnChanged -= UpdateData);
    }

    protected override void UpdateData()
    {
        int amount = Amount;
        // With an unchanged amount, a roll that is under way goes on undisturbed.
        if (_shown == amount)
            return;
        _roll?.Kill();
        // The first amount appears in 0 seconds. Later ones start from the last target: after a
        // roll from 100 to 150, the next starts at 150, even if that roll was stopped at 120.
        _roll = _counter.Roll(_shown ?? amount, amount, _shown == null ? 0 : .6f);
        _shown = amount;
    }
}
