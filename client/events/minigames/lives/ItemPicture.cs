namespace Corvane.Gui.Events;

/// <summary>The picture of an item in an <see cref="ItemShopScreen"/>, with its amount. Each shop can have pictures of its own.</summary>
public abstract class ItemPicture : UIComponent
{
    public Image Icon { get; } = new() { KeepsAspect = true, TakesPointers = false };

    /// <summary>The parts that aren't children of the picture, because they must also be in front of the countdown.</summary>
    public virtual UIComponent[] Foreground => [];

    public abstract void SetAmount(int amount);
}

/// <summary>An item on a card, such as a life for a game.</summary>
public sealed class ItemCardPicture : ItemPicture
{
    /// <summary>The label for the amount of the item, which needn't be a life.</summary>
    readonly Label _lifeCountArea = Lettering.Outlined("", 44, Tone.Honey.Ink);

    public ItemCardPicture()
    {
        With = [new BlockShape(Palette.Card, 26, 7).Drawn()];
        var plate = new PlateShape(Color.Hex(0xFFF0C9), 92).Drawn();
        Children = [plate.Sized(184, 184).On(Anchor.Top, y: 128), Icon.Sized(164, 164).On(Anchor.Top, y: 122), _lifeCountArea.On(Anchor.Top, y: 232)];
    }

    public override void SetAmount(int amount) => _lifeCountArea.Localized(GlobalKeys.XValueMerged[amount]);
}
