namespace Corvane.Gui.Shell;

// Animates what the player spends, and icons that fly without changing a counter.
public static partial class DropSystem
{
    /// <summary>Shows in the world what the player has spent. The amounts must be positive.</summary>
    public static void Waste(IEnumerable<ItemStack> stacks, Vector3 to) =>
        WasteAsync(stacks, FlightState.Current.Layer, icon => icon.PlaceInWorld(to), distance: 120).Forget();

    /// <summary>Shows on a screen what the player has spent. The amounts must be positive.</summary>
    /// <param name="to">The position at which the icons appear, in screen pixels.</param>
    public static void Waste(IEnumerable<ItemStack> stacks, Vector2 to, UIComponent canvas)
    {
        var position = ToCanvasPosition(canvas.Rect, to);
        WasteAsync(stacks, canvas, icon => icon.Rect.Position = position, distance: 60).Forget();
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
        Vector2 start = ToCanvasPosition(canvas.Rect, from), end = ToCanvasPosition(canvas.Rect, to);
        Start(stacks, async (stack, index) =>
        {
            await (index * Interval);
            var icon = CreateView(stack, canvas, new() { FixedScale = true, Clickable = false });
            icon.Rect.Position = start;
            await icon.ScreenFly(end, height: 50);
            icon.DestroyObject();
        }).Forget();
    }

    static Task WasteAsync(IEnumerable<ItemStack> stacks, UIComponent canvas, Action<DropItemView> moveToStart, float distance) =>
        Start(stacks, async (stack, index) =>
        {
            await (index * Interval);
            if (canvas.IsDestroyed)
                return;
            var icon = CreateView(stack, canvas, new() { InverseCount = true, Clickable = false });
            moveToStart(icon);
            await icon.Flyout(distance, duration: 3);
            icon.DestroyObject();
        });
}
