namespace Corvane.Gui.Shell;

/// <summary>A card with a reward, its amount and its name. Appears when the player opens the chest of a <see cref="ChestScreen"/>.</summary>
public sealed class ChestAwardCard : UIComponent
{
    public const float Width = 262, Height = 306;

    public ChestAwardCard(ItemStack stack, bool isHighlighted)
    {
        Stack = stack;
        Rect.Size = new(Width, Height);
        With = [new BlockShape(Palette.Card, 32, 8) { Ring = isHighlighted ? Tone.Honey.Face : null }.Drawn()];
        this.Add(
            new PlateShape(Color.Hex(0xFFF0C9), 90).Drawn().Sized(180, 180).In(Anchor.Top, new(0, 18, 0, 0)),
            Icons.Image(stack.GetIcon(), 190).In(Anchor.Top, new(0, 14, 0, 0)),
            Lettering.Outlined($"+{stack.amount:N0}", 50, Tone.Leaf.Ink).On(Anchor.Bottom, y: 100),
            Lettering.Plain("", 27, Palette.Mocha).Localized(stack.GetName()).Centred().Sized(height: 60).In(Anchor.FillBottom, new(12, 0, 12, 18)));
    }

    public ItemStack Stack { get; }
}
