using Corvane.Gui.Events;

namespace Corvane.Gui.Spending;

/// <summary>The base class of popups about missing items. They contain a sentence, the items and one large button.</summary>
public abstract class NeedsPopup : UIScreen<bool>, INeedResourceScreen
{
    const float Width = 860, TextWidth = 720, Top = 66, Gap = 34, LineGap = 36, Pill = 23, ButtonHeight = 104, Bottom = 50;
    const int Columns = 4;

    readonly Popup _popup = new("", Width, 600);
    readonly Label _tip = Lettering.Sentence("", 34).Aligned(.5f);
    readonly SimpleList _list;
    readonly List<BlockButton> _buttons = [];
    readonly Vector2 _cell;

    /// <param name="rowsHaveButtons">Whether each item has its own button, so that the player can buy it separately.</param>
    protected NeedsPopup(bool rowsHaveButtons)
    {
        _cell = new(150, rowsHaveButtons ? 250 : 150);
        _list = new()
        {
            prefab = () => new NeedItemStackFull(hasButtons: rowsHaveButtons),
            With = [new Grid { CellSize = _cell, Gap = new(36, LineGap), Columns = Columns, Align = new(.5f, 1) }]
        };
        _tip.Rect.Anchor = _list.Rect.Anchor = Anchor.Top;
        _popup.Closing = Close;
        _popup.Content.Add(_tip, _list, Offer);
        Children = [_popup];
    }

    public abstract LocationType? Location { get; }

    /// <summary>Opens an offer that contains some of the missing items. Hidden if there is none.</summary>
    public OfferLink Offer { get; } = new() { Object = { Active = false }, Rect = { Anchor = Anchor.BottomLeft, Position = new(18, 8) } };

    /// <summary>Whether the popup may be unloaded to save memory. It always stays loaded, because it opens often.</summary>
    public override bool Releasable => false;

    protected void SetTexts(LString header, LString tip)
    {
        _popup.Board.Localized(header);
        _tip.Localized(tip);
    }

    protected void SetRows<T>(IEnumerable<T> rows) => _list.SetData(rows);

    /// <summary>Adds a large button. All of them have the same position, so only one may be visible at a time.</summary>
    protected BlockButton AddButton(Tone tone, Func<Task> clicked)
    {
        var button = new BlockButton(tone, radius: 30)
        {
            FontSize = 42,
            IgnoresDoubleClicks = true,
            Clicked = () => clicked().Forget()
        };
        _popup.Content.Add(button.Sized(500, ButtonHeight).In(Anchor.Bottom, new(0, 0, 0, 24)));
        _buttons.Add(button);
        return button;
    }

    /// <summary>Adapts the height of the popup to its contents. Call this when texts, items and buttons have been set.</summary>
    protected void FitHeight()
    {
        int lines = (_list.itemsCount + Columns - 1) / Columns;
        float text = _tip.Measure(TextWidth).Y, things = lines * (_cell.Y + LineGap) - LineGap;
        _tip.Rect.Size = new(TextWidth, text);
        _tip.Rect.Position = new(0, -Top);
        _list.Rect.Size = new(Width - 80, things);
        _list.Rect.Position = new(0, -Top - text - Gap);
        float below = _buttons.Exists(button => button.Object.Active) ? Gap + ButtonHeight : Gap;
        float height = Top + text + Gap + things + Pill + below + Bottom;
        _popup.Rect.Size = new(Width, height);
        // If there is space, the popup is moved down, so that the title of a window behind it stays visible.
        _popup.Rect.Position = new(0, -Math.Clamp((1080 - height) / 2 - 60, 0, 70));
    }
}
