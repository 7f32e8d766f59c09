namespace Corvane.Gui.Trade;

/// <summary>A slot of the order board: an <see cref="OrderNote"/>, or an empty place, usually with the time until its next order.</summary>
/// <remarks>Only the price for skipping this time is updated. After any other change, <see cref="OrderSlotView"/> creates a new view.</remarks>
public sealed class OrderItemView : UIComponent
{
    public const float Width = 312, Height = 222;

    /// <summary>The angles of the notes in degrees, as if they were pinned up by hand. The slots use them in turn.</summary>
    static readonly float[] Tilts = [-1, 0, 1, -.5f, .5f];

    readonly object[] _shownValues;

    /// <summary>The button with which the player pays for the next order. Null if the slot wasn't waiting, or if the view is about to disappear.</summary>
    readonly BlockButton? _speedup;

    /// <param name="clicked">Called when the player clicks the order, or the button for the next order. Null if the view is about to disappear.</param>
    public OrderItemView(OrderSlotView.Data data, Action? clicked)
    {
        Order = data.Order;
        _shownValues = GetShownValues(data);
        Rect.Size = new(Width, Height);
        if (Order == null)
            ShowEmptyPlace();
        else if (Order.IsCooldown)
        {
            ShowEmptyPlace();
            ShowWaitingTime(Order.activeTime);
            _speedup = clicked == null ? null : AddSpeedupButton(clicked);
            UpdateSpeedupCost();
        }
        else
        {
            this.Add(new OrderNote(Order, data.IsChosen, clicked).In(Anchor.Fill));
            Object.Angles = new(0, 0, data.IsChosen ? 0 : Tilts[data.Index % Tilts.Length]);
        }
    }

    /// <summary>The order, even if the slot is still waiting for it. Null if there is none.</summary>
    public Order? Order { get; }

    /// <summary>Whether the slot was waiting for its next order, which is now available.</summary>
    public bool IsOutdated => _speedup != null && Order is { IsCooldown: false };

    /// <summary>Returns whether the view already shows this state, so that no new view is needed.</summary>
    public bool Shows(OrderSlotView.Data data) => _shownValues.SequenceEqual(GetShownValues(data));

    /// <summary>Updates the price for skipping the waiting time. It decreases while the player waits.</summary>
    public void UpdateSpeedupCost() => _speedup?.ShowSpeedupCost(SharedUtils.GetSpeedupCashCost(Order!.activeTime));

    /// <summary>Returns all values on which the look of a slot depends.</summary>
    static object[] GetShownValues(OrderSlotView.Data data) =>
        data.Order is { } order ? [data.IsChosen, order.i, order.activeTime, order.IsCooldown, .. OrderNote.GetChangingValues(order)] : [];

    void ShowEmptyPlace() =>
        Object.Add(new ShapeImage { Shape = new PlateShape(Color.Clear, 16) { Line = (Palette.White.Fade(.7f), 4), IsDashed = true } });

    void ShowWaitingTime(Timestamp end) => this.Add(
        Icons.Image("hourglass", 84).On(Anchor.Center, y: 52),
        Lettering.Outlined("", 30).Localized(new LTimeLeft(end, isShort: true)).On(Anchor.Center, y: -18));

    BlockButton AddSpeedupButton(Action clicked)
    {
        var button = new BlockButton(Tone.Plum, radius: 18) { Glyph = "speedUp", Icon = "cash", FontSize = 28, IgnoresDoubleClicks = true, Clicked = clicked };
        this.Add(button.Sized(170, 58).On(Anchor.Bottom, y: 42));
        return button;
    }
}
