/*
 * Shows four awards on a wooden panel, with the giver behind it and rays over the veiled farm. The
 * constructor puts everything up from back to front: the panel comes after the figure and so
 * covers its lower end. Create only lays the page over the land.
 */
namespace Corvane.Gallery;

/// <summary>What the player has just got, from the hands of the one who thanks for it.</summary>
public sealed class AwardsPage : ScreenPage
{
    AwardsPage()
    {
        Veil(.5f);
        Put(Rays(Color.Hex(0xFFF1C4, .35f), 2100), Anchor.Center, 0, 120);
        Put(Icons.Image("lily", 560), Anchor.Center, 0, 250);
        var panel = Put(new WoodPanel(48), Anchor.Center, 0, -170, 1060, 470);
        Put(panel, new Ribbon("Thank you!", Tone.Berry, 60, 560), Middle(Anchor.Top), 0, -4);
        var text = Put(panel.Content, Lettering.Plain("The stage is ready for the big night.", 30, Palette.Mocha), Anchor.Top, 0, -62);
        text.Align = new(.5f);
        (string Icon, string Amount)[] awards = [("money", "850"), ("exp", "120"), ("storyPoints", "2"), ("silverCompass", "1")];
        for (int i = 0; i < awards.Length; i++)
        {
            // 1.5 is half of the last index, so the four cards lie around the middle at -354,
            // -118, 118 and 354, with 22 between them. Another number of awards needs another
            // middle.
            var card = Put(panel.Content, Shape(new BlockShape(Palette.Card, 28, 7)), Anchor.Top, (i - 1.5f) * 236, -122, 214, 222);
            Put(card, new ShapeImage { Shape = new PlateShape(Color.Hex(0xEFF5D4), 68) }, Anchor.Top, 0, -14, 136, 136);
            Put(card, Icons.Image(awards[i].Icon, 148), Anchor.Top, 0, -8);
            Put(card, Lettering.Plain(awards[i].Amount, 40), Anchor.Bottom, 0, 12);
        }
        Put(panel, new BlockButton(Tone.Leaf, "Collect", 30) { FontSize = 44 }, Middle(Anchor.Bottom), 0, 4, 400, 108);
    }

    [Template("Gallery/Screens: Home/Awards")]
    public static Task<AwardsPage> Create() => Over(LandPage.Look(5.4f, 4.6f, 11), new AwardsPage());
}
