/*
 * Shows a chest either closed, with a hand that asks for a tap, or open, with five awards above
 * it. The constructor chooses by isOpen; both ways share the veil, the golden tint, the rays and
 * AddSparks. Parts are put from back to front, and the open chest depends on it: the cards have to
 * come between its back and its front.
 */
namespace Corvane.Gallery;

/// <summary>A chest waits for its tap; then its contents jump out one after the other.</summary>
public sealed class ChestPage : ScreenPage
{
    static readonly (string Icon, string Name, string Amount)[] Awards = [("plank", "Planks", "6"), ("money", "Coins", "1,500"), ("cash", "Diamonds", "15"), ("goldenFeed", "Golden feed", "3"), ("glass", "Glass", "4")];

    ChestPage(bool isOpen)
    {
        Veil(.3f);
        Put(new Image { Color = Color.Hex(0xC98A2E, .45f) }, Anchor.Fill);
        // The rays follow the chest, which stands lower when it is open and leaves the space above
        // to the cards.
        Put(Rays(Color.Hex(0xFFF1C4, .6f), 2500), Anchor.Center, 0, isOpen ? -250 : -30);
        if (isOpen)
            ShowContents();
        else
            ShowChest();
    }

    [Template("Gallery/Screens: Home/Chest")]
    public static Task<ChestPage> Closed() => Over(LandPage.Look(5.4f, 4.6f, 11), new ChestPage(isOpen: false));

    [Template("Gallery/Screens: Home/Chest, opened")]
    public static Task<ChestPage> Open() => Over(LandPage.Look(5.4f, 4.6f, 11), new ChestPage(isOpen: true));

    void ShowChest()
    {
        Put(new Ribbon("Harvest chest", Tone.Berry, 62, 620), Anchor.Center, 0, 372);
        Put(Icons.Image("harvestChestLarge", 620), Anchor.Center, 0, -10);
        AddSparks();
        Put(Icons.Image("handUp", 170), Anchor.Center, 170, -250).Object.Angles = new(0, 0, 16);
        Put(Lettering.Outlined("Tap to open", 46), Anchor.Bottom, 0, 78);
    }

    void ShowContents()
    {
        AddSparks(onlyLow: true);
        const float chest = 560;
        Put(Icons.Image("harvestChestOpenLarge", chest), Anchor.Bottom, 0, 36);
        // They come up in an arc; the last one is still half in the chest.
        for (int i = 0; i < Awards.Length; i++)
        {
            // 2 is the middle index of five awards. From left to right x runs from -636 to 636,
            // the turn is 14, 7, 0, -7, -14, and y is 30, 120, 150, 120, 30. Another number of
            // awards needs another middle.
            float turn = (i - 2) * -7f, x = (i - 2) * 318, y = 150 - MathF.Abs(i - 2) * MathF.Abs(i - 2) * 30;
            AddCard(Awards[i], x, y, turn, i == 2 ? 1.16f : 1);
        }
        // Needs the same size and place as the open chest put before the cards, or the two
        // pictures no longer fit together.
        Put(Icons.Image("harvestChestFrontLarge", chest), Anchor.Bottom, 0, 36);
        Put(new Ribbon("Look at that!", Tone.Berry, 58, 560), Anchor.Top, 0, -52);
        Put(Lettering.Outlined("Tap to collect", 40), Anchor.Bottom, 0, 24);
    }

    void AddCard((string Icon, string Name, string Amount) award, float x, float y, float turn, float size)
    {
        // Only a card larger than 1 gets the ring, so the size also marks out the middle award.
        var card = Put(Shape(new BlockShape(Palette.Card, 32, 8) { Ring = size > 1 ? Tone.Honey.Face : null }), Anchor.Center, x, y, 262, 306);
        card.Object.Angles = new(0, 0, turn);
        card.Object.Scale = new(size);
        Put(card, new ShapeImage { Shape = new PlateShape(Color.Hex(0xFFF0C9), 90) }, Anchor.Top, 0, -18, 180, 180);
        Put(card, Icons.Image(award.Icon, 190), Anchor.Top, 0, -14);
        Put(card, Lettering.Outlined("+" + award.Amount, 50, Tone.Leaf.Ink), Middle(Anchor.Bottom), 0, 92);
        Put(card, Lettering.Plain(award.Name, 27, Palette.Mocha), Middle(Anchor.Bottom), 0, 42);
    }

    void AddSparks(bool onlyLow = false)
    {
        (float X, float Y, float Size)[] sparks = [(-420, 190, 60), (430, 230, 74), (-520, -60, 48), (520, -90, 54), (-330, -250, 40), (360, -290, 46), (-760, 300, 44), (770, 330, 40)];
        // With onlyLow four of the eight stay: those below -200 and those further out than 700,
        // away from the cards. The turn grows with the distance from the middle: -420 / 12 = -35
        // degrees.
        foreach (var (x, y, size) in sparks.Where(spark => !onlyLow || spark.Y < -200 || MathF.Abs(spark.X) > 700))
            Put(Icons.Image("exp", size), Anchor.Center, x, y).Object.Angles = new(0, 0, x / 12);
    }
}
