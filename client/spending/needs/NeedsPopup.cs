using Corvane.Gui.Events;

namespace Corvane.Gui.Spending;

/// <summary>The base class of popups about missing items. They contain a sentence, the items and, if something can be done, one large button.</summary>
public abstract class NeedsPopup : UIScreen<bool>, INeedResourceScreen
{
    /// <summary>The width of the popup and of each item, and the height that an item's own button adds, in UI units.</summary>
    const float Width = 860, ItemSize = 150, ItemButtonSpace = 100;

    readonly Popup _popup = new("", Width);
    readonly Label _tip = Lettering.Sentence("", 34).Aligned(.5f);
    readonly SimpleList _items;

    /// <summary>The large buttons, of which at most one is visible.</summary>
    readonly List<BlockButton> _buttons = [];

    /// <summary>The parent of the large buttons. The padding is for the numbers that hang down from the last items.</summary>
    readonly Column _buttonArea = new() { Padding = new(0, 9, 0, 0) };

    /// <param name="itemsHaveButtons">Whether each item has its own button, so that the player can buy it separately.</param>
    protected NeedsPopup(bool itemsHaveButtons)
    {
        float itemHeight = itemsHaveButtons ? ItemSize + ItemButtonSpace : ItemSize;
        _items = new()
        {
            prefab = () => new NeedItemStackFull(ItemSize, itemsHaveButtons),
            With = [new Grid { CellSize = new(ItemSize, itemHeight), Gap = new(36), Columns = 4, Align = new(.5f, 1) }]
        };
        _popup.Closing = Close;
        // The title hangs down into the upper padding.
        _popup.Content.Add(
            new Column { Gap = 34, Padding = new(0, 66, 0, 24), Align = new(.5f, 1), Children = [_tip.Sized(720), _items, _buttonArea] }, Offer);
        // The space above the popup moves it down, so that the title of a window behind it stays visible. For high popups, this space shrinks.
        var space = new Panel { Rect = { PreferredHeight = 140, MinHeight = 0 } };
        Children = [new Column { Padding = new(0, 60), Align = new(.5f), Children = [space, _popup] }.Sized(Width, 1080)];
    }

    public abstract LocationType? Location { get; }

    /// <summary>Opens an offer that contains some of the missing items. Hidden if there is none.</summary>
    public OfferLink Offer { get; } =
        new() { Object = { Active = false }, Rect = { Anchor = Anchor.BottomLeft, Position = new(18, 8), IgnoresLayout = true } };

    /// <summary>Whether the popup may be unloaded to save memory. It always stays loaded, because it opens often.</summary>
    public override bool Releasable => false;

    /// <summary>Creates a large button. It is visible while it is passed to <see cref="SetContents"/>.</summary>
    protected BlockButton AddButton(Tone tone, Func<Task> clicked)
    {
        var button = new BlockButton(tone, radius: 30) { FontSize = 42, IgnoresDoubleClicks = true, Clicked = () => clicked().Forget() };
        _buttons.Add(button);
        _buttonArea.Add(button.Sized(500, 104));
        return button;
    }

    /// <summary>Replaces the contents. The height of the popup adapts to them.</summary>
    /// <param name="tip">The sentence above the items.</param>
    /// <param name="button">The large button to show, or null for none.</param>
    protected void SetContents(LString header, LString tip, IEnumerable<INeedItemResource> items, BlockButton? button = null)
    {
        _popup.Board.Localized(header);
        _tip.Localized(tip);
        _items.SetData(items);
        // An empty grid is as high as one row. The popup stays open without items if the player has received all of them in the meantime.
        _items.Object.Active = _items.itemsCount > 0;
        _buttons.ShowOnly(button);
    }
}
