namespace Corvane.Kit;

/// <summary>A market stall with an awning. It is empty at first, and can show goods on a shelf and a price.</summary>
public sealed class MarketStall : UIComponent
{
    /// <summary>The size of the stall without its awning and its shelf, which are wider, and how far the awning rises above it.</summary>
    public const float Width = 316, Height = 410, AwningRise = 30;

    public MarketStall(Color awning, Tone wall)
    {
        this.Sized(Width, Height);
        With = [new BlockShape(wall, 26, 8).Drawn()];
        Children = [new AwningShape(awning).Drawn().Sized(height: 62).In(Anchor.FillTop, new(-12, -AwningRise, -12, 0))];
    }

    /// <summary>Creates an empty place with a dashed frame, where another stall can be built.</summary>
    public static UIComponent CreatePlace(Label label, Row price) => new Panel
    {
        With = [new PlateShape(Palette.Dim.Fade(.35f), 26) { Line = (Palette.White.Fade(.85f), 5), IsDashed = true }.Drawn()],
        Children =
        [
            new Glyph("add", 110) { Drop = Palette.Dim }.On(Anchor.Top, y: 150),
            label.Centred().Sized(Width - 40, 80).On(Anchor.Top, y: 262),
            price.In(Anchor.FillBottom, new(18, 0, 18, 14))
        ]
    }.Sized(Width, Height + 20);

    /// <summary>Creates a price for the lower edge of a stall. It looks like a button but receives no clicks, because the whole stall can be clicked.</summary>
    public static Row CreatePrice(string icon, int amount, Tone tone) => new Row
    {
        Gap = 10,
        Align = new(.5f),
        Padding = new(0, 0, 0, 9),
        With = [new BlockShape(tone, 22, 9).Drawn()],
        Children = [Icons.Inline(icon, 56), Lettering.Outlined($"{amount:N0}", 38, tone.Ink)]
    }.Sized(height: 88).In(Anchor.FillBottom, new(18, 0, 18, 24));

    /// <summary>Puts goods side by side on a shelf, with their amounts in front of them. A single kind of goods has a larger picture.</summary>
    public void ShowGoods(params IReadOnlyList<(string Icon, int Amount)> goods)
    {
        const float shelfTop = 244;
        float size = goods.Count > 1 ? 150 : 196;
        this.Add(new BlockShape(Palette.Wood, 10, 9).Drawn().At(-8, shelfTop, Width + 16, 32));
        foreach (var (i, (icon, amount)) in goods.Index())
        {
            float x = Width * (i + .5f) / goods.Count;
            this.Add(
                Icons.Image(icon, size).Around(x, shelfTop + 10 - size * .45f),
                new Pill(48, Lettering.Plain($"{amount:N0}", 32)).Around(x + size * .34f, shelfTop - 4));
        }
    }
}
