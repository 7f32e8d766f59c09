namespace Corvane.Gui.Trade;

/// <summary>The sheet of paper on the order board with the selected order, and with the buttons that complete and remove it.</summary>
sealed class OrderPaper : UIComponent
{
    public OrderPaper(Lkey deliver)
    {
        // While the button for removing the order is hidden, the other one also uses its space.
        CollectButton.Localized(deliver).Rect.Grow = 1;
        var buttons = new Row { Gap = 24, Align = new(.5f), Children = [DeleteButton, CollectButton.Sized(height: 106)] };
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 7) { HasShadow = false } }];
        Children = [Details.In(Anchor.Fill), buttons.Sized(height: 106).In(Anchor.FillBottom, new(26, 0, 26, 26))];
    }

    public OrderDetailsView Details { get; } = new();

    public BlockButton CollectButton { get; } = new(Tone.Leaf) { Icon = "scooter", FontSize = 40, IgnoresDoubleClicks = true };

    public RoundButton DeleteButton { get; } = new(Tone.Milk, "delete", 46) { IgnoresDoubleClicks = true };

    /// <param name="order">The selected order, or null if there is none.</param>
    public void Show(Order? order)
    {
        Details.Show(order);
        CollectButton.Object.Active = order != null;
        DeleteButton.Object.Active = order != null && Orderboard.InstanceReadonly.CanRemove;
        // Missing items don't disable the button, because the player can buy them.
        CollectButton.Tone = order is { CanComplete: true } ? Tone.Leaf : Tone.Milk;
    }
}
