namespace Corvane.Gui.Shell;

public sealed class ChestAwardCard : UIComponent
{
    public const float Width = 262, Height = 306;

    public ChestAwardCard(ItemStack stack, bool isBest)
    {
        Stack = stack;
        Rect.Size = new(Width, Height);
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 32, 8) { Ring = isBest ? Tone.Honey.Face : null }, TakesPointers = false }];
        var name = Lettering.Plain("", 27, Palette.Mocha).Localized(stack.GetName()).Centred();
        this.Add(
            new ShapeImage { Shape = new PlateShape(Color.Hex(0xFFF0C9), 90), TakesPointers = false }.Around(Width / 2, 108, 180, 180),
            Icons.Image(stack.GetIcon(), 190).Around(Width / 2, 109),
            Lettering.Outlined($"+{stack.amount:N0}", 50, Tone.Leaf.Ink).Around(Width / 2, 206),
            name.Around(Width / 2, 258, Width - 24, 60));
    }

    public ItemStack Stack { get; }
}
