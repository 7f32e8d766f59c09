namespace Corvane.Gui.Shell;

/// <summary>A counter for any kind of item or currency.</summary>
public class ResourceCount(ItemStack resource, float width) : InventoryCountWidget(resource.GetIcon(), width)
{
    readonly CanvasGroup _group = new();
    Tween? _fade;

    /// <summary>The number of rewards that must still arrive before the counter fades out.</summary>
    int _dropCount;

    public enum Appearance
    {
        Always,

        /// <summary>The counter appears together with a reward, and disappears when the reward has arrived.</summary>
        WithReward,

        /// <summary>The counter appears when a reward leaves for it. Until then, the open screen may close, and the reward flies to another counter.</summary>
        WithFlight,
    }

    public Appearance Appears { get; init; }

    /// <summary>Returns whether players rarely get this kind of item. Its counter is only visible while such items fly to it.</summary>
    public static bool IsRare(ItemStack stack) => stack.stackType is StackType.SpecialItem or StackType.Ticket or StackType.Prosperity;

    protected override ItemStack TargetStack => resource;

    protected override int Amount => Math.Max(0, FakeInventory.Item(resource));

    public override void PrepareFly(ItemStack stack)
    {
        if (Appears == Appearance.WithReward)
            Expect();
        base.PrepareFly(stack);
    }

    /// <summary>Shows the counter, unless it is already visible.</summary>
    public override void StartFly(ItemStack stack)
    {
        if (Appears != Appearance.Always && _dropCount == 0)
            Expect();
    }

    public override void EndFly(ItemStack stack)
    {
        base.EndFly(stack);
        // Always 0 for counters that are always visible, and after the counter was disabled while the icon was flying.
        if (_dropCount == 0)
            return;
        _dropCount--;
        if (_dropCount == 0)
            Fade(0);
    }

    protected override void OnCreate()
    {
        if (Appears == Appearance.Always)
            return;
        Object.Add(_group);
        _group.Alpha = 0;
        Object.Active = false;
    }

    /// <summary>Hides the counter if it is only visible for rewards, because they may arrive while it is disabled.</summary>
    protected override void OnDisable()
    {
        _dropCount = 0;
        if (Appears == Appearance.Always)
            return;
        _fade?.Kill();
        _group.Alpha = 0;
        Object.Active = false;
    }

    /// <summary>Counts a reward that will arrive, and shows the counter for the first one.</summary>
    void Expect()
    {
        _dropCount++;
        if (_dropCount > 1)
            return;
        // Hide the number if the wallet doesn't count this kind of reward. Otherwise, the count is above 0, because the wallet already contains the reward.
        Counter.HasNumber = Inventory.InstanceReadonly.Count(resource) > 0;
        Fade(1);
    }

    /// <summary>Fades the counter in or out. Before it fades out, the new amount stays visible for a moment.</summary>
    void Fade(float alpha)
    {
        Object.Active = true;
        _fade?.Kill();
        _fade = this.Animate(_group.Alpha, alpha, .25f, value => _group.Alpha = value, Ease.Linear).InRealTime().After(alpha > 0 ? 0 : 1.5f)
            .OnEnd(finished =>
            {
                if (finished && alpha == 0)
                    Object.Active = false;
            });
    }
}
