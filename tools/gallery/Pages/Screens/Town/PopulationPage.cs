/*
 * Tells the player how many people the town lacks and offers a house that would bring enough of
 * them. The constructor builds everything: a veil, a wooden panel, the town sign above it, a
 * neighbour's advice and the card of the house. The sign goes on the page itself, while advice and
 * house go into the panel's content, which therefore has to be set before they are added.
 */
namespace Corvane.Gallery;

/// <summary>Too few people live here for what the player wants: how many are missing, and the way to them.</summary>
public sealed class PopulationPage : ScreenPage
{
    readonly Panel _paper;

    PopulationPage()
    {
        Veil(.59f);
        _paper = Put(new WoodPanel(48), Anchor.Center, 0, -96, 1080, 660).Content;
        AddSign();
        AddAdvice();
        AddHouse();
        Put(RoundButton.Close(() => { }), Middle(Anchor.Center), 524, 218);
    }

    [Template("Gallery/Screens: Town/Population")]
    public static Task<PopulationPage> Create() => Over(LandPage.Look(6, -1, 11), new PopulationPage());

    /// <summary>Stands at the entrance of the town. Its figures turn when somebody moves in.</summary>
    void AddSign()
    {
        var sign = Put(Shape(new TitleBoardShape(230)), Middle(Anchor.Center), 0, 268, 780, 230);
        Put(sign, Lettering.Outlined("Corvane", 46, Palette.Sign.Ink, Color.Hex(0xFFF3D6), .17f), Anchor.Top, 0, -6);
        // The row sets its children side by side in the order they are added: icon, figures, then
        // what is missing.
        var figures = Put(sign, new Panel { With = [new Row { Gap = 12, Align = new(.5f) }] }, Anchor.FillBottom, 0, 26, 0, 134);
        figures.Object.AddChild(Icons.Inline("population", 156));
        // One tile for each character of the number, so 126 gives three. Counting 156 for the
        // icon, 140 for the last plate and the gaps of 12, that makes 620 of the sign's 780; each
        // further digit takes 104 more.
        foreach (char figure in $"{SamplePlayer.Grown.People}")
        {
            var tile = new Panel { With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 18, 7) }], Rect = { Size = new(92, 126) } };
            Put(tile, Lettering.Plain($"{figure}", 92), Anchor.Center, 0, 4);
            figures.Object.AddChild(tile);
        }
        var missing = new Panel { With = [new ShapeImage { Shape = new PlateShape(Palette.White, 36) { Line = (Tone.Berry.Face, 5), HasShadow = true } }], Rect = { Size = new(140, 72) } };
        // Fixed text that has to match the 14 in the neighbour's words. The house below brings 16,
        // which covers it.
        Put(missing, Lettering.Plain("+14", 46, Tone.Berry.Lip), Anchor.Center, 0, 0);
        figures.Object.AddChild(missing);
    }

    void AddAdvice()
    {
        Put(_paper, Face("meylin", 0x9ED3E8, 88), Anchor.TopLeft, 76, -128);
        Put(_paper, Bubble.Speech("14 more people, please!\nHere is room for them.", 634, 34), Anchor.TopLeft, 300, -146);
    }

    /// <summary>Where the button leads.</summary>
    void AddHouse()
    {
        // Fills the panel's width less 100, so the card is 980 wide in a panel of 1080.
        var card = Put(_paper, Shape(new BlockShape(Palette.Card, 28, 8)), Anchor.FillBottom, 0, 40, -100, 232);
        Put(card, new ShapeImage { Shape = new PlateShape(Color.Hex(0xEFF5D4), 98) }, Middle(Anchor.Left), 160, 4, 196, 196);
        Put(card, Icons.Image("rayHouse4", 250), Middle(Anchor.Left), 160, 12);
        Put(card, Lettering.Plain("Ray's House", 36), Anchor.TopLeft, 318, -44);
        Put(card, new Pill(66, new Amount("population", "+16", 42)) { Color = Palette.Butter }, Anchor.TopLeft, 318, -112);
        Put(card, new BlockButton(Tone.Sky, "Show", 30) { Glyph = "map", FontSize = 46 }, Anchor.Right, -36, 4, 330, 116);
    }
}
