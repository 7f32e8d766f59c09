namespace Corvane.Gui.Shell;

/// <summary>The base class of counters to which rewards fly. A counter leaves out rewards that haven't arrived yet.</summary>
public abstract class CounterWidget<T> : ProfileWidget<T>, ICounter where T : Module<T>
{
    protected CounterWidget() => FollowWhileEnabled(() => FakeInventory.OnChanged.Follow(Invalidate));

    protected abstract Image Picture { get; }

    public abstract bool IsTarget(ItemStack stack);

    public virtual void PrepareFly(ItemStack stack) => Invalidate();

    public virtual void StartFly(ItemStack stack) { }

    public virtual void EndFly(ItemStack stack)
    {
        Invalidate();
        DropSystem.GetPunchTween(Picture);
    }

    public Vector2 GetFlyDestination() => Picture.Rect.ScreenAt(.5f, .5f);
}
