/*
 * Lays the icon and the amount, both created for the base class, over a plate.
 */
namespace Corvane.Gui.Shell;

/// <summary>A card with a reward and its amount.</summary>
public sealed class AwardCard : ItemStackView
{
    /// <summary>
    /// AwardCards derives its grid cells and its own size from this, too.
    /// </summary>
    public static readonly Vector2 Size = new(214, 222);

    public AwardCard() : base(CreateIcon(148), new LText(Lettering.Plain("", 40)))
    {
        Rect.Size = Size;
        With = [new KeptClear(), new BlockShape(Palette.Card, 28, 7).Drawn()];
        this.Add(
            new PlateShape(Color.Hex(0xEFF5D4), 68).Drawn().Sized(136, 136).In(Anchor.Top, new(0, 14, 0, 0)),
            icon.In(Anchor.Top, new(0, 8, 0, 0)),
            count.In(Anchor.Bottom, new(0, 0, 0, 12)));
    }
}
