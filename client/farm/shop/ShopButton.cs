using Corvane.Gui.Shell;

namespace Corvane.Gui.Farm;

/// <summary>The button on the main screen that opens the shop. It shows the number of new offers. Decorations fly to it when the player stores them.</summary>
public sealed class ShopButton : UIComponent, IDropTargetProvider
{
    static readonly Lkey Shop = "Shop";

    readonly NotifyCounter _notify = new() { Rect = { Anchor = Anchor.TopRight with { Pivot = new(.5f) }, Position = new(-14, -14) } };
    readonly DropTargetBehaviour _target = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    int _level;

    public ShopButton()
    {
        var button = new MenuButton(Tone.Honey, "bakery", "", 148) { Clicked = () => Open().Forget() }.Localized(Shop);
        Rect.Size = button.Rect.Size;
        Children = [_target, button, _notify];
    }

    /// <summary>The page on which the shop opens next time. Null lets the shop choose the page.</summary>
    public ShopScreen.Data? ScreenData { get; set; }

    public IDropTarget? GetDropTarget(ItemStack stack) => stack.stackType == StackType.FarmDecor ? _target : null;

    protected override void OnEnable()
    {
        _level = 0;
        OwnWhileEnabled(Variables.Follow(Refresh));
        OwnWhileEnabled(PlayerCity.Follow(Refresh));
        OwnWhileEnabled(Inventory.Follow(OnInventoryChanged));
    }

    void OnInventoryChanged()
    {
        if (_level == Inventory.InstanceReadonly.level)
            return;
        _level = Inventory.InstanceReadonly.level;
        Refresh();
    }

    async Task Open()
    {
        var data = ScreenData ?? new(ShopData.Instance.GetPageForOpen());
        ScreenData = null;
        await ScreenController.Screen<ShopScreen>().Show(data);
    }

    /// <summary>Shows the number of new offers. Hides it during the first tutorials, because they guide the player.</summary>
    void Refresh() =>
        _notify.SetCounter(Tutorial.InstanceReadonly.IsFinished(TutorialId.FirstStartOrder) ? Variables.InstanceReadonly.CountUnseenNotifies() : 0);
}
