using Corvane.Kit;

namespace Corvane.Gui.Shell;

/// <summary>A card with a reward and its amount.</summary>
public sealed class AwardCard : ItemStackView
{
    public static readonly Vector2 Size = new(214, 222);

    public AwardCard() : base(CreateIcon(148), new LText(Lettering.Plain("", 40)))
    {
        icon!.Rect.Anchor = Anchor.Top;
        icon.Rect.Position = new(0, -8);
        count!.Rect.Anchor = Anchor.Bottom;
        count.Rect.Position = new(0, 12);
        Rect.Size = Size;
        With = [new KeptClear(), new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 7), TakesPointers = false }];
        Children =
        [
            new ShapeImage
            {
                Shape = new PlateShape(Color.Hex(0xEFF5D4), 68),
                TakesPointers = false,
                Rect = { Anchor = Anchor.Top, Position = new(0, -14), Size = new(136) }
            },
            icon,
            count
        ];
    }
}
