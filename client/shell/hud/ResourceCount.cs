using Corvane.Modules;

namespace Corvane.Gui.Shell;

/// <summary>Counts any thing of the wallet.</summary>
public class ResourceCount(ItemStack resource, float width) : InventoryCountWidget(resource.GetIcon(), width)
{
    readonly CanvasGroup _group = new();
    Tween? _fade;

    /// <summary>Icons on their way here.</summary>
    int _dropCount;

    /// <summary>It comes when something flies to it, and goes when the last thing has landed.</summary>
    public bool ShowOnlyOnDrop { get; init; }

    /// <summary>It doesn't come before the thing sets out: by then another counter may be seen again.</summary>
    public bool ComesLate { get; init; }

    /// <summary>Such things have a counter only while some arrive.</summary>
    public static bool IsSeldomGot(ItemStack stack) => stack.stackType is StackType.SpecialItem or StackType.Ticket or StackType.Prosperity;

    protected override ItemStack TargetStack => resource;

    protected override int Amount => Math.Max(0, FakeInventory.Item(resource));

    public override void PrepareFly(ItemStack stack)
    {
        if (!ComesLate)
            Expect();
        base.PrepareFly(stack);
    }

    /// <summary>Another screen may have counted it until now.</summary>
    public override void StartFly(ItemStack stack)
    {
        if (_dropCount == 0)
            Expect();
    }

    public override void EndFly(ItemStack stack)
    {
        base.EndFly(stack);
        // It may have been hidden in between, which ends the count.
        if (ShowOnlyOnDrop && _dropCount > 0 && --_dropCount == 0)
            Fade(0);
    }

    protected override void OnCreate()
    {
        if (!ShowOnlyOnDrop)
            return;
        Object.Add(_group);
        _group.Alpha = 0;
        Object.Active = false;
    }

    protected override void OnDisable() => _dropCount = 0;

    void Expect()
    {
        if (!ShowOnlyOnDrop || _dropCount++ > 0)
            return;
        // The wallet has got it by now, unless it keeps no such things.
        Counter.HasNumber = Inventory.InstanceReadonly.Count(resource) > 0;
        Fade(1);
    }

    /// <summary>Before it goes, the new amount can be read.</summary>
    void Fade(float alpha)
    {
        Object.Active = true;
        _fade?.Kill();
        _fade = this.Animate(_group.Alpha, alpha, .25f, value => _group.Alpha = value, Ease.Linear).InRealTime().After(alpha > 0 ? 0 : 1.5f)
            .OnEnd(finished => Object.Active = !finished || alpha > 0);
    }
}
