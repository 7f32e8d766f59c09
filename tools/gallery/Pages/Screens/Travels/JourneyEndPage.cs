/*
 * Builds a still scene of a finished journey in one pass. Create awaits the camp and its things,
 * veils them, then has AddCard lay the postcard and its ribbon on Screen, and adds the figure
 * after them. AddCard fills the shared _card before placing it: photo on the left, words on the
 * right, stamps above the words.
 */
namespace Corvane.Gallery;

/// <summary>A journey is over: a postcard from it, and its rewards are the stamps.</summary>
public sealed class JourneyEndPage : UpriverPage
{
    const float Width = 1440, Height = 740, Left = 400;

    readonly Panel _card = new() { With = [new ShapeImage { Shape = new BlockShape(Palette.Card with { Face = Palette.Paper }, 20, 9), TakesPointers = false }] };

    [Template("Gallery/Screens: Travels/Journey end")]
    public static async Task<JourneyEndPage> Create()
    {
        var page = new JourneyEndPage();
        await page.AddCamp();
        await page.AddThings(("pine1", 960, 330, 1, 0), ("zazoza", 900, 420, 1.3f, -20), ("flowers1", 640, 560, 1.2f, 0), ("reeds1", 560, 620, .9f, 0), ("lampBoat", 620, 716, 1.1f, 60));
        page.Veil();
        page.AddCard();
        page.Screen.Add(new Figure(await LoadFigure("jeff"), 760).OnFoot(232, 1064));
        return page;
    }

    void AddCard()
    {
        // The tilt is set on the card, so all that is added to it leans along. The ribbon goes to
        // Screen and stays level.
        _card.Object.Angles = new(0, 0, -1.6f);
        // Photo wants a place on the land, so the screen point is turned into a cell first.
        var place = Cell(800, 430);
        _card.Add(Photo(place.X, place.Y, 7.6f, 640, Height - 70, 12).At(30, 30));
        // The line in the middle of a postcard, and those for words.
        _card.Add(Shape(new PlateShape(Palette.Biscuit, 2)).At(702, 40, 4, Height - 90));
        _card.Add(Lettering.Sentence("Six lamps burn. I counted twice, once from each side.", 36).At(742, 304, 640, 120));
        // The text starts at 304 and the lines follow 48 apart, from 304 + 48 = 352. Another font
        // size needs other lines.
        foreach (float y in (float[])[352, 400, 448])
            _card.Add(Shape(new PlateShape(Palette.Biscuit, 2)).At(742, y, 640, 3));
        _card.Add(Lettering.Plain("Jeff", 40, Tone.Sky.Lip).At(1290, 456));
        (string Icon, string Count, int Field)[] stamps = [("harvestHamper", "1", 0xF9DDA0), ("cash", "5", 0xD9C6F0), ("money", "600", 0xCFE6A8), ("expeditionEnergy", "20", 0xBFE0F5)];
        // A stamp is 156 wide and the step is 166, which leaves gaps of 10. The fourth ends at 734
        // + 3 * 166 + 156 = 1388, inside the card's 1440.
        for (int i = 0; i < stamps.Length; i++)
        {
            var stamp = Shape(new StampShape(Color.Hex(stamps[i].Field)));
            stamp.Add(Icons.Image(stamps[i].Icon, 118).Around(78, 80), Lettering.Outlined(stamps[i].Count, 38).Around(78, 152));
            stamp.Object.Angles = new(0, 0, i % 2 == 0 ? 1.5f : -2);
            _card.Add(stamp.At(734 + i * 166, 40, 156, 196));
        }
        _card.Add(new BlockButton(Tone.Leaf, "Sail home", 28) { Icon = "boat", FontSize = 46 }.At(742, 540, 640, 124));
        Screen.Add(_card.At(Left, 190, Width, Height), new Ribbon("The river said thank you", Tone.Sky, 58, 700).Around(Left + Width / 2, 170));
    }
}
