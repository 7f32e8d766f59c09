namespace Corvane.Gui.Shell;

/// <summary>The base class of counters to which rewards fly. They show the amounts of <see cref="FakeInventory"/>, which leave out flying rewards.</summary>
/// <remarks>Each reward calls PrepareFly before it appears, StartFly when it leaves for the counter, and EndFly when it has arrived.
/// If another counter replaces this one in the meantime, that one gets the remaining calls, and both get EndFly.</remarks>
public abstract class CounterWidget<T> : ProfileWidget<T>, ICounter where T : Module<T>
{
    protected CounterWidget() => FollowWhileEnabled(() => FakeInventory.OnChanged.Follow(Invalidate));

    /// <summary>The picture to which rewards fly.</summary>
    protected abstract Image Picture { get; }

    public abstract bool IsTarget(ItemStack stack);

    public virtual void PrepareFly(ItemStack stack) { }

    public virtual void StartFly(ItemStack stack) { }

    /// <summary>Makes the picture grow and shrink once.</summary>
    public virtual void EndFly(ItemStack stack) => DropSystem.GetPunchTween(Picture);

    public Vector2 GetFlyDestination() => Picture.Rect.ScreenAt(.5f, .5f);
}
