using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>The flight of one reward: its icon appears at the source, waits there and then flies to the counter.</summary>
/// <remarks>Screens can open and close meanwhile, so the counter is looked up again at each stage.</remarks>
sealed class RewardFlight(ItemStack stack, UIComponent canvas, DropViewOptions options)
{
    const int MaxCoins = 6;
    const float CoinInterval = .06f;

    /// <summary>The counters that were notified about the flight, so that they must also be notified about its end.</summary>
    readonly List<IDropTarget> _notified = [];

    /// <summary>Runs the whole flight. Until its end, counters leave out the reward.</summary>
    /// <param name="delay">The time until the icon appears, in seconds.</param>
    /// <param name="wait">How long the icon waits before it flies to the counter, in seconds. Null means that it leaves directly from the source.</param>
    /// <param name="fanOut">Moves the icon from the source to the position at which it waits.</param>
    public async Task Run(float delay, float? wait, Action<DropItemView> moveToSource, Func<DropItemView, Task> fanOut)
    {
        using var flying = new FakeStack(stack).Fly();
        DropItemView? icon = null;
        EnlistCounter()?.PrepareFly(stack);
        try
        {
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
            if (Profile.current == null)
                return;
            await FlyToCounter(icon);
        }
        finally
        {
            // Counters read the new amount in EndFly, so it must already include the reward.
            flying.Dispose();
            foreach (var counter in _notified)
                if (Profile.current != null && counter is not Component { IsDestroyed: true })
                    counter.EndFly(stack);
            icon?.DestroyObject();
        }
    }

    async Task FlyToCounter(DropItemView icon)
    {
        var counter = EnlistCounter();
        counter?.StartFly(stack);
        DropSystem.PlaySound(stack, flyout: true);
        // Rewards without a counter fly to the origin of the world.
        var destination = DropSystem.GetTarget(stack)?.GetFlyDestination() ?? WorldController.Instance?.WorldToScreenPos(default) ?? default;
        var more = FollowWithCoins(icon, destination);
        await FlyTo(icon, destination);
        await more;
        // Another counter may be visible now. It is only notified about the end.
        if (Profile.current != null)
            EnlistCounter();
    }

    /// <summary>Returns the current counter for the reward, or null. Also remembers it, so that it will be notified about the end of the flight.</summary>
    IDropTarget? EnlistCounter()
    {
        var counter = DropSystem.GetTarget(stack);
        if (counter != null && !_notified.Contains(counter))
            _notified.Add(counter);
        return counter;
    }

    /// <summary>If the reward is coins, sends more coin icons after the first one. Only the first icon shows the amount.</summary>
    Task FollowWithCoins(DropItemView first, Vector2 destination)
    {
        if (!stack.IsCurrency(CurrencyType.Money) || first.Alive() == null)
            return Task.CompletedTask;
        var position = first.Rect.Position;
        var scale = first.Object.Scale;
        return Task.WhenAll(Enumerable.Range(1, Math.Clamp(stack.amount, 1, MaxCoins) - 1).Select(async index =>
        {
            await (index * CoinInterval);
            if (canvas.IsDestroyed)
                return;
            var coin = DropSystem.CreateView(stack.WithAmount(1), canvas, new() { FixedScale = true, Clickable = false, ShowCounterLessOne = false });
            coin.Rect.Position = position;
            coin.Object.Scale = scale;
            await FlyTo(coin, destination);
            coin.DestroyObject();
        }));
    }

    static Task FlyTo(DropItemView icon, Vector2 destination) => icon.Alive()?.Object.Parent is { } canvas
        ? icon.ScreenFly(DropSystem.ToCanvasPosition(canvas.Rect, destination), height: 100)
        : Task.CompletedTask;
}
