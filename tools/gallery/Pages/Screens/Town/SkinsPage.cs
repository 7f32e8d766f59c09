/*
 * Hangs three looks of the order board on a rail along the lower edge and shows the chosen one on
 * the building in the land. The constructor adds the back wall, posts and rail before the cards,
 * so that the hooks come over the rail, and then the sign and buttons beside them. Create lays
 * this over the land and chooses the building there. The look marked as chosen, the one given to
 * Look and the one given to Choose must be the same.
 */
namespace Corvane.Gallery;

/// <summary>What a building can wear hangs on a rail; the building itself shows the chosen one.</summary>
public sealed class SkinsPage : ScreenPage
{
    const float Card = 330, Gap = 26;

    SkinsPage()
    {
        Put(new ShapeImage { Shape = new WellShape(Color.Hex(0xC08A58), Color.Hex(0x9A6238), 8, 34) }, Anchor.Bottom, 0, -40, 1610, 470);
        foreach (int side in (int[])[-1, 1])
            Put(new ShapeImage { Shape = new BlockShape(Palette.Wood, 16, 8) }, Anchor.Bottom, side * 800, -60, 38, 520);
        Put(new ShapeImage { Shape = new BlockShape(Palette.Wood, 15, 9) }, Anchor.Bottom, 0, 412, 1680, 36);
        AddCard("orderboard", "Order Board", 0, 1.4f, isWorn: true);
        AddCard("orderboardBlossom", "Blossom Board", 1, 0, isChosen: true);
        AddCard("orderboardSnow", "Snowy Board", 2, -1.2f, isLocked: true);
        AddSign();
        Put(new BlockButton(Tone.Leaf, "Wear", 30) { FontSize = 50 }, Middle(Anchor.Bottom), 544, 116, 400, 128);
        Put(RoundButton.Close(() => { }), Middle(Anchor.Bottom), 800, 434);
    }

    [Template("Gallery/Screens: Town/Looks")]
    public static async Task<SkinsPage> Create()
    {
        var page = await Over(LandPage.Look(.7f, -2.4f, 6.2f, .3f, 0, ("orderboard", "orderboardBlossom"), ("sam", ""), ("miniCar2", ""), ("bakery", "")), new SkinsPage());
        page.Choose("orderboardBlossom");
        return page;
    }

    /// <summary>The name of the building, on two ropes.</summary>
    void AddSign()
    {
        // The ropes hang at 424 and 664 and reach from 330 up to 426, behind the rail's height of
        // 412 to 448. The board is added after them and covers their lower ends.
        foreach (int side in (int[])[-1, 1])
            Put(new ShapeImage { Shape = new PlateShape(Palette.Crust, 4) { Line = (Palette.Sign.Face, 2) } }, Anchor.Bottom, 544 + side * 120, 330, 10, 96);
        Put(new TitleBoard("Order Board", 48, 400), Middle(Anchor.Bottom), 544, 300);
    }

    void AddCard(string model, string name, int place, float lean, bool isWorn = false, bool isChosen = false, bool isLocked = false)
    {
        // The pivot in the middle of the upper edge makes the card lean around its hook and not
        // around its own centre. Places are 330 + 26 = 356 apart, so the three cards are centred
        // at -588, -232 and 124.
        var hanger = Put(new Panel { Rect = { Size = new(Card, 400) } }, Anchor.Bottom with { Pivot = new(.5f, 1) }, -588 + place * (Card + Gap), 460);
        hanger.Object.Angles = new(0, 0, lean);
        Put(hanger, new ShapeImage { Shape = new HookShape(220) }, Anchor.Top, 0, 0, 220, 78);
        // Locked goes before chosen here: a card with both flags gets the grey tone, though the
        // ring below asks only for isChosen.
        var tone = isLocked ? Tone.Off : isChosen ? Palette.Card with { Lip = Tone.Leaf.Lip } : Palette.Card;
        var block = new BlockShape(tone, 28, 8) { Ring = isChosen ? Tone.Leaf.Face : null };
        var card = Put(hanger, Shape(block), Anchor.Top, 0, -70, Card, 336);
        if (!isLocked)
            Put(card, new ShapeImage { Shape = new PlateShape(Color.Hex(0xEFF5D4), 112) }, Anchor.Center, 0, 30, 224, 224);
        var picture = Put(card, Icons.Image(model, 268), Anchor.Center, 0, 34);
        // A locked card ends in this branch, with a faded grey picture and the season pass button
        // where the others have their name. It gets no check mark either.
        if (isLocked)
        {
            (picture.Material, picture.Color) = (Grey.Material, Color.White.Fade(.5f));
            Put(card, Icons.Image("lock", 104), Anchor.Center, 0, 34);
            Put(card, new BlockButton(Tone.Honey, "Season pass", 22) { FontSize = 28 }, Anchor.FillBottom, 0, 20, -36, 68);
            return;
        }
        Put(card, Lettering.Plain(name, 28), Anchor.Bottom, 0, 24);
        if (isWorn)
            Put(card, Badge.Check(27), Middle(Anchor.TopRight), -12, -12);
    }
}
