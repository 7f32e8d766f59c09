/*
 * Covers its parent and turns a press into a tooltip for one item stack. Pressing opens the
 * tooltip and releasing closes it; holding for HoldTime closes it early and passes the stack to
 * ResourceSources.ShowBuilding.
 */
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>Lies over something that is needed. Pressed, it tells what that is and how long it takes to make; held, it leads to where that is done.</summary>
public sealed class ItemFinderView : LongTapHandler
{
    const float HoldTime = 2;

    readonly ItemStack _stack;
    readonly ItemTooltip _tooltip = new();

    public ItemFinderView(ItemStack stack)
    {
        _stack = stack;
        SetTapTime(HoldTime);
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        With = [new TouchArea()];
        Children = [_tooltip];
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        _tooltip.Show(Rect, _stack);
    }

    public override void OnPointerUp(PointerEvent e)
    {
        base.OnPointerUp(e);
        _tooltip.Close();
    }

    protected override void HandleLongTap()
    {
        // The release that follows a long press calls Close once more, so closing twice has to
        // stay harmless.
        _tooltip.Close();
        // Without a handler the whole chain is skipped, Forget included.
        ResourceSources.ShowBuilding?.Invoke(_stack).Forget();
    }

    sealed class ItemTooltip : TooltipBase
    {
        const float Width = 380;

        readonly Label _name, _description;
        readonly TimeLabel _time;

        /// <summary>
        /// Makes the labels first and passes them on, since the base constructor needs them and
        /// instance fields can't be read in its arguments.
        /// </summary>
        public ItemTooltip() : this(Lettering.Plain("", 30), Lettering.Sentence("", 24, Palette.Mocha), new TimeLabel(color: Palette.Cocoa, size: 26))
        {
        }

        ItemTooltip(Label name, Label description, TimeLabel time) : base(name, description, time)
        {
            (_name, _description, _time) = (name, description, time);
            _description.Rect.PreferredWidth = Width;
        }

        public void Show(UIRect target, ItemStack stack)
        {
            _name.Localized(stack.GetName());
            _description.Localized(stack.GetDescription());
            var recipe = ItemsMap.Instance.GetRecipe(stack.itemId);
            // Set on each showing, since an item that no recipe makes has no time to tell.
            _time.Object.Active = recipe != null;
            if (recipe != null)
                _time.Text = Recipes.InstanceReadonly.GetDuration(recipe, Timestamp.Null).GetFormatter().Countdown;
            Show(target, changeEvent: null);
        }
    }
}
