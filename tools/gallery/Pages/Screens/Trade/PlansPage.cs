/*
 * Builds the screen where plans are bought: the architect, two counters of compasses and three
 * cards side by side. AddCase makes a card from its index, which gives both its place and the tilt
 * of its sheet. Whether a case can be paid for is passed in and not worked out from the counters,
 * so the two have to be kept in step by hand. Create loads the architect's picture first, as the
 * constructor needs it.
 */
namespace Corvane.Gallery;

/// <summary>Cases with plans of decorations: what is drawn on the sheet can be in there.</summary>
public sealed class PlansPage : ScreenPage
{
    const float Width = 428, Height = 720;

    PlansPage(Sprite architect)
    {
        Veil();
        AddTitle("Architecture Bureau");
        Screen.Add(new Figure(architect, 860).OnFoot(212, 1240));
        Screen.Add(new Counter("silverCompass", 170) { Text = "11" }.At(646, 32, 170, 64), new Counter("goldCompass", 170) { Text = "1" }.At(862, 32, 170, 64));
        AddCase(0, "paperTube", "Paper Tube", "flowerCart", "Rare", Tone.Sky, "silverCompass", "4", canPay: true);
        AddCase(1, "woodenCase", "Wooden Case", "glassWhale", "Unique", Tone.Honey, "silverCompass", "9", canPay: true);
        // Costs 3 while the counter above shows 1, hence canPay is false; the other two cost 4 and
        // 9 of the 11 silver ones.
        AddCase(2, "brassCase", "Brass Case", "moonBridge", "Gorgeous", Tone.Berry, "goldCompass", "3", canPay: false);
        // Added last so that it covers the foot of the figure, which stands at 1240, below the
        // screen's 1080.
        Screen.Add(new ShapeImage { Shape = new PierShape(44), Rect = { Anchor = Anchor.FillBottom, Size = new(0, 120) } });
    }

    [Template("Gallery/Screens: Trade/Plans")]
    public static async Task<PlansPage> Create() => await Over(LandPage.Look(-18, -10, 12), new PlansPage(await LoadFigure("william")));

    /// <param name="best">The rarest kind that can be in it.</param>
    void AddCase(int index, string icon, string name, string decoration, string best, Tone tone, string compass, string price, bool canPay)
    {
        // Cards begin 468 apart, at 480, 948 and 1416.
        var card = Shape(new BlockShape(Palette.Card, 36, 9)).At(480 + index * (Width + 40), 190, Width, Height);
        var sheet = new ShapeImage { Shape = new BlueprintShape(decoration, 1) }.Around(Width / 2, 170, 356, 356);
        // Tilts the three sheets by -3, 0 and 3 degrees.
        sheet.Object.Angles = new(0, 0, index * 3 - 3);
        var label = new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(tone, 20, 6) }, new Row { Align = new(.5f), Padding = new(26, 0, 26, 6), FitsWidth = true }],
            Children = [Lettering.Outlined(best, 30, tone.Ink)],
        }.Around(Width / 2, 494, 160, 60);
        // When it can't be paid, the button turns pale and the price gets its colour through a
        // rich text tag, so the price has to be text that is valid inside such a tag.
        var buy = new BlockButton(canPay ? Tone.Leaf : Tone.Milk, radius: 28) { Icon = compass, Price = canPay ? price : $"<color=#{Tone.Berry.Lip.ToHex()}>{price}</color>", FontSize = 46 };
        card.Add(sheet, Icons.Image(icon, 240).Around(Width / 2, 366), label, Lettering.Plain(name, 36).Around(Width / 2, 558), buy.Around(Width / 2, 642, Width - 56, 104));
        // The info button goes on the Screen and not into the card, so the card's x is worked out
        // again here; a change to the cards' spacing has to be made in both places.
        Screen.Add(card, new RoundButton(Tone.Sky, "info", 30).Around(480 + index * (Width + 40) + Width - 30, 194, 60, 67));
    }
}
