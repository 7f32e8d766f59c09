using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Farm;

/// <summary>Opens the shop, and tells how many offers the player hasn't seen. Decorations that are put away fly here.</summary>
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

    /// <summary>Where the shop opens next time; otherwise it chooses itself.</summary>
    public ShopScreen.Data? ScreenData { get; set; }

    public IDropTarget? GetDropTarget(ItemStack stack) => stack.stackType == StackType.FarmDecor ? _target : null;

    protected override void OnEnable()
    {
        _level = 0;
        OwnWhileEnabled(Variables.Follow(Refresh));
        OwnWhileEnabled(PlayerCity.Follow(Refresh));
        OwnWhileEnabled(Inventory.Follow(OnInventoryChanged));
    }

    /// <summary>A new level brings new offers. All other changes, of which there are many, don't concern it.</summary>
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

    /// <summary>The first lesson has a sign of its own.</summary>
    void Refresh() => _notify.SetCounter(Tutorial.InstanceReadonly.IsFinished(TutorialId.FirstStartOrder) ? Variables.InstanceReadonly.CountUnseenNotifies() : 0);
}
