using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Lets rewards fly from where they arose to the counters that show them.</summary>
public static class DropSystem
{
    /// <summary>Over all screens.</summary>
    static Panel? s_layer;

    /// <param name="stacks">What the profile has got already.</param>
    /// <param name="position">In the world.</param>
    public static void Drop(IEnumerable<ItemStack> stacks, Vector3 position)
    {
        if (WorldController.Instance is not { } world)
            return;
        var from = new Vector3(world.WorldToScreenPos(position), 0);
        foreach (var stack in stacks.ToArray())
            if (stack.exists && MainScreen.Instance?.GetDropTarget(stack) is { } target)
                Motions.Fly(Layer, stack.GetIcon(), Math.Min(stack.amount, 5), from, target).Forget();
    }

    static Panel Layer => s_layer.Alive() ?? (s_layer = CreateLayer());

    static Panel CreateLayer()
    {
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = 10;
        var layer = new Panel { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        canvas.Object.AddChild(layer);
        ScreenController.Instance.Object.Scene!.Add(canvas);
        // The first reward flies in this very frame.
        layer.Rect.LayoutNow();
        return layer;
    }
}
