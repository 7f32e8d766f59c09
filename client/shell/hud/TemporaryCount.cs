namespace Corvane.Gui.Shell;

/// <summary>A counter that is only visible while rewards fly to it.</summary>
/// <remarks>Each reward calls PrepareFly before it appears, StartFly when it leaves for the counter, and EndFly when it has arrived. The counter waits for
/// all rewards. With <see cref="WaitsForFlight"/>, it waits only for the first one, because the others arrive while it is still visible.</remarks>
public sealed class TemporaryCount(ItemStack resource, float width) : ResourceCount(resource, width)
{
    /// <summary>How long the counter stays after the last arrival, so that the player can read it, and how long it then fades, in seconds.</summary>
    const float StayTime = 1.5f, FadeTime = .25f;

    /// <summary>The number of arrivals after which the counter fades out. 0 while it is hidden or about to disappear.</summary>
    int _dropCount;

    Tween? _fade;

    /// <summary>Whether the counter appears only when a reward leaves for it. Before that, the reward may still change to another counter.</summary>
    public bool WaitsForFlight { get; init; }

    /// <summary>Returns whether players rarely get this kind of item. On the main screen, it then has only a temporary counter.</summary>
    public static bool IsRare(ItemStack stack) => stack.stackType is StackType.SpecialItem or StackType.Ticket or StackType.Prosperity;

    public override void PrepareFly(ItemStack stack)
    {
        if (!WaitsForFlight)
            Expect();
        base.PrepareFly(stack);
    }

    public override void StartFly(ItemStack stack)
    {
        base.StartFly(stack);
        if (_dropCount == 0)
            Expect();
    }

    public override void EndFly(ItemStack stack)
    {
        base.EndFly(stack);
        // The counter is already fading out after another reward, or has been disabled during the flight.
        if (_dropCount == 0)
            return;
        _dropCount--;
        if (_dropCount == 0)
            FadeOut();
    }

    protected override void OnCreate() => Hide();

    /// <summary>Hides the counter when its screen closes. Otherwise, it could reappear with the screen, long after the rewards have arrived.</summary>
    protected override void OnDisable() => Hide();

    /// <summary>Expects one more arrival, and shows the counter for the first one.</summary>
    void Expect()
    {
        _dropCount++;
        if (_dropCount > 1)
            return;
        // The wallet already contains the reward. If it has none, it doesn't count this kind of reward, so there is no number to show.
        Counter.HasNumber = Inventory.InstanceReadonly.Count(TargetStack) > 0;
        Object.Active = true;
        _fade?.Kill();
        _fade = Group.FadeTo(1, FadeTime, Ease.Linear).InRealTime();
    }

    void FadeOut()
    {
        _fade?.Kill();
        _fade = Group.FadeTo(0, FadeTime, Ease.Linear).InRealTime().After(StayTime).OnEnd(finished =>
        {
            if (finished)
                Hide();
        });
    }

    void Hide()
    {
        _dropCount = 0;
        _fade?.Kill();
        Group.Alpha = 0;
        Object.Active = false;
    }
}
