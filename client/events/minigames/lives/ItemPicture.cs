namespace Corvane.Gui.Events;

/// <summary>The picture of an item in an <see cref="ItemShopScreen"/>. Each shop can have pictures of its own.</summary>
public abstract class ItemPicture : UIComponent
{
    public Image Icon { get; } = new() { KeepsAspect = true, TakesPointers = false };

    /// <summary>The view of the amount. It isn't a child of the picture, because it must also be in front of the countdown.</summary>
    public abstract UIComponent AmountView { get; }

    public abstract void SetAmount(int amount);
}

/// <summary>An item on a card, such as a life for a game.</summary>
public sealed class ItemCardPicture : ItemPicture
{
    readonly Label _amount = Lettering.Outlined("", 44, Tone.Honey.Ink).On(Anchor.Top, y: 232);

    public ItemCardPicture()
    {
        With = [new BlockShape(Palette.Card, 26, 7).Drawn()];
        var plate = new PlateShape(Color.Hex(0xFFF0C9), 92).Drawn();
        Children = [plate.Sized(184, 184).On(Anchor.Top, y: 128), Icon.Sized(164, 164).On(Anchor.Top, y: 122)];
    }

    public override UIComponent AmountView => _amount;

    public override void SetAmount(int amount) => _amount.Localized(GlobalKeys.XValueMerged[amount]);
}
