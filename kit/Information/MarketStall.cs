namespace Corvane.Kit;

/// <summary>A market stall with an awning. It shows one offer: goods on a shelf, and their price below.</summary>
/// <remarks>
/// A new stall is empty. The caller adds the offer:
/// <code>
/// var stall = new MarketStall(Tone.Sky.Face, Palette.Card);
/// stall.ShowGoods(("bread", 3));
/// stall.Add(MarketStall.CreatePrice("cash", 5, Tone.Plum));
/// </code>
/// </remarks>
public sealed class MarketStall : UIComponent
{
    /// <summary>The size of the stall without its awning and its shelf, which are wider, and how far the awning rises above it.</summary>
    public const float Width = 316, Height = 410, AwningRise = 30;

    /// <summary>The distance of the price from the sides of the stall, and the height of the price's darker lower edge.</summary>
    const float PriceMargin = 18, PriceLip = 9;

    public MarketStall(Color awning, Tone wall)
    {
        this.Sized(Width, Height);
        With = [new BlockShape(wall, Radius: 26, Lip: 8).Drawn()];
        Children = [new AwningShape(awning).Drawn().Sized(height: 62).In(Anchor.FillTop, new(-12, -AwningRise, -12, 0))];
    }

    /// <summary>Creates a price for the lower edge of a stall. It looks like a button but receives no clicks, because the whole stall can be clicked.</summary>
    public static Row CreatePrice(string icon, int amount, Tone tone) => new Row
    {
        Gap = 10,
        Align = new(.5f),
        Padding = new(0, 0, 0, PriceLip),
        With = [new BlockShape(tone, Radius: 22, PriceLip).Drawn()],
        Children = [Icons.Inline(icon, 56), Lettering.Outlined($"{amount:N0}", 38, tone.Ink)]
    }.Sized(height: 88).In(Anchor.FillBottom, new(PriceMargin, 0, PriceMargin, 24));

    /// <summary>Creates an empty place with a dashed frame, where the player can build another stall.</summary>
    /// <param name="label">The text below the plus sign.</param>
    /// <param name="price">The price of the new stall, from <see cref="CreatePrice"/>.</param>
    public static UIComponent CreatePlace(Label label, Row price) => new Panel
    {
        With = [new PlateShape(Palette.Dim.Fade(.35f), 26) { Line = (Palette.White.Fade(.85f), 5), IsDashed = true }.Drawn()],
        Children =
        [
            new Glyph("add", 110) { Drop = Palette.Dim }.On(Anchor.Top, y: 150),
            label.Centred().Sized(Width - 40, 80).On(Anchor.Top, y: 262),
            price.In(Anchor.FillBottom, new(PriceMargin, 0, PriceMargin, 14))
        ]
    }.Sized(Width, Height + 20);

    /// <summary>Puts goods side by side on a shelf, with their amounts in front of them. A single kind of goods has a larger picture.</summary>
    /// <remarks>Must be called only once, because it adds to what the stall already shows.</remarks>
    /// <param name="goods">The name of each good's picture, and the amount.</param>
    public void ShowGoods(params IReadOnlyList<(string Icon, int Amount)> goods)
    {
        const float shelfTop = 244, shelfHeight = 32;
        float size = goods.Count > 1 ? 150 : 196;
        this.Add(new BlockShape(Palette.Wood, Radius: 10, Lip: 9).Drawn().At(-8, shelfTop, Width + 16, shelfHeight));
        foreach (var (i, (icon, amount)) in goods.Index())
        {
            // Each kind of goods has an equal share of the width. The picture overlaps the shelf a little, so that the goods seem to stand on it.
            float x = Width * (i + .5f) / goods.Count;
            this.Add(
                Icons.Image(icon, size).Around(x, shelfTop + 10 - size * .45f),
                new Pill(48, Lettering.Plain($"{amount:N0}", 32)).Around(x + size * .34f, shelfTop - 4));
        }
    }
}
