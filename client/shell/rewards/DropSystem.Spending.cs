namespace Corvane.Gui.Shell;

// Animates what the player spends, and icons that fly without changing a counter.
public static partial class DropSystem
{
    /// <summary>Shows in the world what the player has spent. The amounts must be positive.</summary>
    public static void Waste(IEnumerable<ItemStack> stacks, Vector3 to) =>
        WasteAsync(stacks, FlightState.Current.Layer, icon => icon.PlaceInWorld(to), height: 120).Forget();

    /// <summary>Shows on a screen what the player has spent. The amounts must be positive.</summary>
    /// <param name="to">The position at which the icons appear, in screen pixels.</param>
    public static void Waste(IEnumerable<ItemStack> stacks, Vector2 to, UIComponent canvas)
    {
        var position = canvas.Rect.FromScreen(to);
        WasteAsync(stacks, canvas, icon => icon.Rect.Position = position, height: 60).Forget();
    }

    /// <summary>Shows the price flying from the player's counters to the object that the player buys.</summary>
    /// <param name="to">The position of the object, in screen pixels.</param>
    public static void FlyPayment(IEnumerable<ItemStack> price, Vector2 to, UIComponent canvas)
    {
        foreach (var stack in price)
            if (GetTarget(stack) is { } counter)
                Fly([stack], counter.GetFlyDestination(), to, canvas);
    }

    /// <summary>Shows icons flying between two positions on the screen, both in screen pixels. Counters aren't affected.</summary>
    public static void Fly(IEnumerable<ItemStack> stacks, Vector2 from, Vector2 to, UIComponent canvas)
    {
        Vector2 start = canvas.Rect.FromScreen(from), end = canvas.Rect.FromScreen(to);
        Start(stacks, (stack, index) => ShowIcon(stack, canvas, new() { FixedScale = true, Clickable = false }, index * Interval, icon =>
        {
            icon.Rect.Position = start;
            return icon.ScreenFly(end, height: 50);
        })).Forget();
    }

    /// <summary>Shows icons with a minus sign, which rise and fade out.</summary>
    /// <param name="height">How far the icons rise, in UI units.</param>
    static Task WasteAsync(IEnumerable<ItemStack> stacks, UIComponent canvas, Action<DropItemView> moveToStart, float height) =>
        Start(stacks, (stack, index) => ShowIcon(stack, canvas, new() { InverseCount = true, Clickable = false }, index * Interval, icon =>
        {
            moveToStart(icon);
            return icon.Flyout(height, duration: 3);
        }));

    /// <summary>Creates an icon after a delay, unless the canvas was destroyed meanwhile, and removes it when its animation has ended.</summary>
    internal static async Task ShowIcon(ItemStack stack, UIComponent canvas, DropViewOptions options, float delay, Func<DropItemView, Task> animate)
    {
        await delay;
        if (canvas.IsDestroyed)
            return;
        var icon = CreateView(stack, canvas, options);
        await animate(icon);
        icon.DestroyObject();
    }
}
