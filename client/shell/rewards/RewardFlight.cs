using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>The flight of one reward: its icon appears at the source, waits there and then flies to the counter.</summary>
/// <remarks>Screens can open and close meanwhile, so the counter is looked up again at each stage.</remarks>
sealed class RewardFlight(ItemStack stack, UIComponent canvas, DropViewOptions options)
{
    /// <summary>The counters that were found at any stage. All of them are told about the end of the flight.</summary>
    readonly HashSet<IDropTarget> _counters = [];

    /// <summary>Runs the whole flight. Until its end, counters leave out the reward.</summary>
    /// <param name="delay">The time until the icon appears, in seconds.</param>
    /// <param name="wait">How long the icon waits before it flies to the counter, in seconds. Null means that it leaves directly from the source.</param>
    /// <param name="fanOut">Moves the icon from the source to the position at which it waits.</param>
    public async Task Run(float delay, float? wait, Action<DropItemView> moveToSource, Func<DropItemView, Task> fanOut)
    {
        var flying = new FakeStack(stack).Fly();
        DropItemView? icon = null;
        try
        {
            EnlistCounter()?.PrepareFly(stack);
            await delay;
            if (canvas.IsDestroyed)
                return;
            DropSystem.PlaySound(stack, flyout: false);
            icon = DropSystem.CreateView(stack, canvas, options);
            // Experience is drawn behind the other icons.
            if (stack.stackType == StackType.Experience)
                icon.Object.SiblingIndex = 0;
            moveToSource(icon);
            if (wait is { } seconds)
            {
                await fanOut(icon);
                await icon.WaitFly(seconds);
            }
            await FlightState.Current.WaitForLaunch();
            // If the connection has ended in the meantime, there is no profile and nothing to count.
            if (Profile.current != null)
                await FlyToCounter(icon);
        }
        finally
        {
            // Counters read the new amount in EndFly, so it must already include the reward.
            flying.Dispose();
            foreach (var counter in _counters)
                if (Profile.current != null)
                    counter.Alive()?.EndFly(stack);
            icon?.DestroyObject();
        }
    }

    async Task FlyToCounter(DropItemView icon)
    {
        var counter = EnlistCounter();
        counter?.StartFly(stack);
        DropSystem.PlaySound(stack, flyout: true);
        // A reward without a counter disappears somewhere in the world. The origin is as good as any other place.
        var destination = counter?.GetFlyDestination() ?? WorldController.Instance?.WorldToScreenPos(default) ?? default;
        await Task.WhenAll(FollowWithCoins(icon, destination), FlyTo(icon, destination));
        // If another counter has replaced this one, it must show the new amount, too.
        if (Profile.current != null)
            EnlistCounter();
    }

    /// <summary>Returns the current counter for the reward, or null, and adds it to those that are told about the end of the flight.</summary>
    IDropTarget? EnlistCounter()
    {
        var counter = DropSystem.GetTarget(stack);
        if (counter != null)
            _counters.Add(counter);
        return counter;
    }

    /// <summary>If the reward is coins, sends up to five more icons after the first one, which alone shows the amount.</summary>
    Task FollowWithCoins(DropItemView first, Vector2 destination)
    {
        if (!stack.IsCurrency(CurrencyType.Money) || first.Alive() == null)
            return Task.CompletedTask;
        var (source, scale) = (first.Rect.Position, first.Object.Scale);
        var look = new DropViewOptions { FixedScale = true, Clickable = false, ShowCounterLessOne = false };
        return Task.WhenAll(Enumerable.Range(1, Math.Min(stack.amount - 1, 5)).Select(index =>
            DropSystem.ShowIcon(stack.WithAmount(1), canvas, look, index * .06f, coin =>
            {
                coin.Rect.Position = source;
                coin.Object.Scale = scale;
                return FlyTo(coin, destination);
            })));
    }

    /// <param name="destination">The position of the counter, in screen pixels.</param>
    Task FlyTo(DropItemView icon, Vector2 destination) => icon.ScreenFly(canvas.Rect.FromScreen(destination), height: 100);
}
