/*
 * Presents a district in a travel window: a photo and building cards on the left, a person and a
 * card with the conditions on the right. Both public methods put the same land behind the window
 * and differ in what they add. Next gives an unlocked view with a ribbon and a price; Later gives
 * a darkened view with a lock and the goals still to reach. The constructor creates the window
 * first, because the other parts go into its content.
 */
namespace Corvane.Gallery;

/// <summary>A part of town that isn't open yet: what it looks like, what it brings, and what stands in the way.</summary>
public sealed class DistrictPage : ScreenPage
{
    readonly StallWindow _window;

    DistrictPage(string name)
    {
        Veil();
        AddPurse();
        _window = Put(new StallWindow(name, StallWindow.Travel), Anchor.Center, 0, -58);
    }

    [Template("Gallery/Screens: Town/Next district")]
    public static async Task<DistrictPage> Next()
    {
        var page = new DistrictPage("Weavers' Row");
        page.AddView(-19.6f, -7.2f, isLocked: false);
        page.AddBuildings(("bureau", "Architecture Bureau"), ("williamHouse1", "William's House"), ("avaniHouse1", "Avani's House"), ("jeffHouse1", "Jeff's House"));
        page.AddPerson("william", "Narrow houses, wide hearts. Let's light these windows again.");
        page.AddPrice();
        return await Over(LandPage.Look(4, 3, 11), page);
    }

    [Template("Gallery/Screens: Town/Later district")]
    public static async Task<DistrictPage> Later()
    {
        var page = new DistrictPage("Star Hill");
        page.AddView(7.6f, -14.6f, isLocked: true);
        page.AddBuildings(("observatory1", "Observatory School"), ("ivyHouse1", "Ivy's House"), ("oceanHouse1", "Ocean's House"));
        page.AddPerson("professor", "From up here you can count every lantern. And every star.");
        page.AddWay();
        return await Over(LandPage.Look(4, 3, 11), page);
    }

    void AddView(float x, float y, bool isLocked)
    {
        const float width = 1040, height = 404;
        var frame = Put(_window.Content, Shape(new BlockShape(Palette.Card, 30, 8)), Anchor.TopLeft, 28, -8, width, height);
        // The photo is 18 narrower and 26 lower than its frame, 1022 by 378, so the card stays
        // visible as a rim around it.
        var view = Put(frame, Photo(x, y, 13.2f, width - 18, height - 26, 22), Anchor.Center, 0, 4);
        // A locked view ends in this branch and gets no ribbon or scissors. The photo must have a
        // Picture below it, since the result of GetBelow is used without a check for null.
        if (isLocked)
        {
            // Asleep until its lanterns are lit.
            view.Object.GetBelow<Picture>()!.Color = new(.42f, .46f, .72f);
            Put(frame, Icons.Image("lock", 210), Anchor.Center, 0, 6);
            return;
        }
        Put(frame, new ShapeImage { Shape = new BandShape(Tone.Berry, 52) }, Anchor.Center, 0, -54, width - 14, 52);
        Put(frame, Icons.Image("scissors", 170), Anchor.Center, 238, -58).Object.Angles = new(0, 0, 282);
    }

    void AddBuildings(params (string Model, string Name)[] buildings)
    {
        const float gap = 18;
        // Shares the 1040 of the view above among the cards after taking off the gaps. Four cards
        // get (1040 - 54) / 4 = 246.5 each, three get about 334.7, and the last one ends at 1068,
        // level with the right edge of the view.
        float width = (1040 - gap * (buildings.Length - 1)) / buildings.Length;
        for (int i = 0; i < buildings.Length; i++)
        {
            var card = Put(_window.Content, Shape(new BlockShape(Palette.Card, 26, 7)), Anchor.TopLeft, 28 + i * (width + gap), -450, width, 296);
            Put(card, new ShapeImage { Shape = new PlateShape(Color.Hex(0xEFF5D4), 95) }, Anchor.Center, 0, 34, 190, 190);
            Put(card, Icons.Image(buildings[i].Model, 236), Anchor.Center, 0, 48);
            Put(card, Lettering.Plain(buildings[i].Name, 26).Centred(), Anchor.Bottom, 0, 18, width - 24, 64);
            Put(card, new RoundButton(Tone.Sky, "help", 25), Middle(Anchor.TopRight), -30, -32);
        }
    }

    void AddPerson(string name, string words)
    {
        Put(_window.Content, Icons.Image(name, 336), Anchor.TopRight, -252, 10);
        Put(_window.Content, Bubble.Speech(words, 208, 28), Anchor.TopRight, -20, -26);
    }

    /// <summary>
    /// AddPrice and AddWay fill the same place, so a page calls one or the other. The lower edge
    /// lies 300 + 446 = 746 below the top, level with that of the building cards at 450 + 296.
    /// </summary>
    Panel AddCard() => Put(_window.Content, Shape(new BlockShape(Palette.Card, 28, 8)), Anchor.TopRight, -28, -300, 508, 446);

    void AddPrice()
    {
        var card = AddCard();
        Put(card, Needs(172, 44, ("plank", 14, 10), ("brick", 9, 6)), Anchor.FillTop, 0, -50, 0, 176);
        Put(card, new BlockButton(Tone.Leaf, "Open", 30) { Icon = "money", Price = "1,600", FontSize = 46 }, Anchor.FillBottom, 0, 34, -56, 116);
    }

    void AddWay()
    {
        var card = AddCard();
        // Held, then needed: 17 of 24 and 126 of 180 both fall short, so the button leads
        // somewhere else and has no price.
        Put(card, Needs(140, 44, ("exp", 17, 24), ("population", 126, 180)), Anchor.FillTop, 0, -40, 0, 140);
        // Repeats the name that Next gives its district; a new name there has to be written here
        // too.
        Put(card, Lettering.Plain("First: Weavers' Row", 32), Anchor.Bottom, 0, 160);
        Put(card, new BlockButton(Tone.Sky, "Show", 30) { Glyph = "map", FontSize = 46 }, Anchor.FillBottom, 0, 34, -56, 108);
    }
}
