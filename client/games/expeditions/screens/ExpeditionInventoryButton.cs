using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>The button that opens the bag. Items that the player finds on an expedition fly to this button.</summary>
public sealed class ExpeditionInventoryButton : UIComponent, IDropTarget
{
    static readonly Lkey Bag = "Bag";

    readonly MenuButton _button = new MenuButton(Tone.Honey, "backpack", "", 148).Localized(Bag);

    public ExpeditionInventoryButton()
    {
        With = [new Row { FitsWidth = true, FitsHeight = true }];
        Children = [_button];
        _button.Clicked = () => ScreenController.Screen<ExpeditionInventoryScreen>().Show().Forget();
    }

    public static bool IsTarget(ItemStack stack) => stack.IsFromExpedition();

    public void EndFly(ItemStack stack) => DropSystem.GetPunchTween(_button.Object);

    public Vector2 GetFlyDestination() => _button.Rect.ScreenAt(.5f, .5f);
}
