namespace Corvane.Gui.Shell;

/// <summary>A counter for any kind of item or currency. Some are only visible while rewards fly to them.</summary>
/// <remarks>Each reward calls PrepareFly when it appears, StartFly when it leaves for the counter, and EndFly when it has arrived.</remarks>
public class ResourceCount(ItemStack resource, float width) : InventoryCountWidget(resource.GetIcon(), width)
{
    Tween? _fade;

    /// <summary>The number of arrivals after which the counter fades out. With WithFlight, only the first reward counts: others soon follow it.</summary>
    int _dropCount;

    public enum Appearance
    {
        Always,

        /// <summary>The counter appears together with a reward, and disappears when the reward has arrived.</summary>
        WithReward,

        /// <summary>The counter appears when a reward leaves for it. If the open screen closes before that, the reward flies to another counter.</summary>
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

    /// <summary>Shows the counter if it is hidden, for example because it was disabled after the reward had appeared.</summary>
    public override void StartFly(ItemStack stack)
    {
        if (Appears != Appearance.Always && _dropCount == 0)
            Expect();
    }

    public override void EndFly(ItemStack stack)
    {
        base.EndFly(stack);
        if (_dropCount == 0)
            return;
        _dropCount--;
        // The counter stays visible for a moment, for the new amount and for rewards that are about to arrive.
        if (_dropCount == 0)
            Fade(0, delay: 1.5f);
    }

    protected override void OnCreate() => Hide();

    /// <summary>Hides the counter, because rewards may arrive while it is disabled.</summary>
    protected override void OnDisable() => Hide();

    /// <summary>Hides the counter until the next reward flies to it. Does nothing if it is always visible.</summary>
    void Hide()
    {
        if (Appears == Appearance.Always)
            return;
        _dropCount = 0;
        _fade?.Kill();
        Group.Alpha = 0;
        Object.Active = false;
    }

    /// <summary>Counts a reward that will arrive, and shows the counter for the first one.</summary>
    void Expect()
    {
        _dropCount++;
        if (_dropCount > 1)
            return;
        // The wallet already contains the reward. If it has none, it doesn't count this kind of reward, so there is no number to show.
        Counter.HasNumber = Inventory.InstanceReadonly.Count(resource) > 0;
        Fade(1, delay: 0);
    }

    void Fade(float alpha, float delay)
    {
        Object.Active = true;
        _fade?.Kill();
        _fade = Group.FadeTo(alpha, .25f, Ease.Linear).InRealTime().After(delay).OnEnd(finished =>
        {
            if (finished && alpha == 0)
                Hide();
        });
    }
}
