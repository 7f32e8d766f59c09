namespace Corvane.Gui;

/// <summary>A screen whose content is built with a <see cref="ProtoGui"/>. When it closes, it is removed, so that a new one is built the next time.</summary>
/// <typeparam name="T">The type of the screen's result.</typeparam>
public abstract class ProtoGuiScreen<T> : UIScreen<T>
{
    /// <summary>The templates for the parts of the screen. Null uses the default ones.</summary>
    protected virtual ProtoGuiStyle? style => null;

    /// <summary>Builds the content. To put it into a window, begin with <c>CreateDefaultScreenPanel(ref gui, Title);</c>.</summary>
    protected abstract void Fill(ProtoGui gui);

    /// <summary>Adds a window with a title and a close button. From then on, <paramref name="gui"/> adds parts to this window.</summary>
    protected static void CreateDefaultScreenPanel(ref ProtoGui gui, LString header)
    {
        const float Width = 1200, Padding = WoodPanelShape.Frame + 20;
        var window = gui.VerticalGroup();
        // Without this component, the screen would fade instead of moving like other windows.
        window.target.Object.Add(new ProtoGuiWindow());
        window.PanelBackground(new Edges(Padding, 0, Padding, Padding + WoodPanelShape.Lip), gui.set.windowBackground);
        window.Text(header, gui.set.headerText);
        window.CloseButton();
        window.Width(Width);
        gui = window;
    }

    /// <summary>Builds an element for a list of stacks, with name, icon and amount. Returns an action that shows a stack in it.</summary>
    protected static Action<ItemStack> DefaultItemStackList(ProtoGui gui)
    {
        gui.PanelBackground();
        // The templates contain these components, so none of them is null.
        LText name = gui.Text(size: 20)!;
        Image icon = gui.Icon()!;
        LText count = gui.Text(color: Color.White, shadow: true)!;
        return stack =>
        {
            name.text = stack.GetName();
            icon.Sprite = stack.GetIconSprite();
            count.text = stack.amount;
        };
    }

    protected override void OnCreate() => Fill(new(Rect, style));

    protected internal override async Task OnClose()
    {
        await base.OnClose();
        PrepareUnload();
        Object.Scene?.UnloadAsync().Forget();
    }
}
