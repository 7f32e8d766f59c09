using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>A screen that is filled by code in one go, and built anew each time it opens.</summary>
public abstract class ProtoGuiScreen<T> : UIScreen<T>
{
    /// <summary>Null is the usual one.</summary>
    protected virtual ProtoGuiStyle? style => null;

    /// <summary>Builds all that it shows.</summary>
    protected abstract void Fill(ProtoGui gui);

    /// <summary>A window with a title and a cross. What is added next comes into it.</summary>
    protected static void CreateDefaultScreenPanel(ref ProtoGui gui, LString header)
    {
        gui = gui.VerticalGroup();
        gui.target.Object.Add(new ProtoGuiWindow());
        gui.PanelBackground(new Edges(WoodPanelShape.Frame + 20, 0, WoodPanelShape.Frame + 20, WoodPanelShape.Frame + WoodPanelShape.Lip + 20), gui.set.windowBackground);
        gui.Text(header, gui.set.headerText);
        gui.CloseButton();
        gui.Width(1200);
    }

    /// <summary>Fills the elements of a list of stacks: name, picture, number.</summary>
    protected static Action<ItemStack> DefaultItemStackList(ProtoGui gui)
    {
        gui.PanelBackground();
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
        ReleaseResources();
        EventManager.Instance.Dispatch(new ScreenController.ScreenUnload(this));
        Object.Scene?.UnloadAsync().Forget();
    }
}
