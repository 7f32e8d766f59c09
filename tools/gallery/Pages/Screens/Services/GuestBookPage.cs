/*
 * Builds two gallery screens of an open guest book. Both go through the private Create, which
 * loads the cat's figure, makes the page over a view of the land, writes the left half with
 * AddNeighbours and leaves the right half to the action it was given: AddInvitation or
 * AddComplaint. These methods share _book and place their parts in its own coordinates, with Fold
 * as the line between the halves. The book goes onto the screen last, once it is filled, followed
 * by its title.
 */
namespace Corvane.Gallery;

/// <summary>Whether somebody likes it here. The neighbours have written in the guest book, and one line is still free.</summary>
public sealed class GuestBookPage : ScreenPage
{
    /// <summary>
    /// Row is the step from one entry to the next. Five entries from 122 down put the last at 122 +
    /// 4 * 132 = 650 and its rule at 710; a sixth would have its rule at 842, hard against the
    /// height of 850.
    /// </summary>
    const float Width = 1560, Height = 850, Fold = Width / 2, Row = 132;

    readonly Panel _book = Shape(new OpenBookShape(Tone.Sky));

    [Template("Gallery/Screens: Services/Guest book")]
    public static Task<GuestBookPage> Create() => Create(page => page.AddInvitation());

    /// <summary>Something isn't right: that is worth a page of its own.</summary>
    [Template("Gallery/Screens: Services/Guest book complaint")]
    public static Task<GuestBookPage> CreateComplaint() => Create(page => page.AddComplaint());

    /// <summary>
    /// The overload without parameters is the template; this one does the work, so a further kind
    /// of right-hand page needs a method that fills it and a short template that passes it in.
    /// </summary>
    static async Task<GuestBookPage> Create(Action<GuestBookPage> addPage)
    {
        var cat = await LoadFigure("zazoza");
        var page = await Over(LandPage.Look(-4.2f, -2, 9), new GuestBookPage());
        page.Veil();
        page.AddNeighbours();
        addPage(page);
        page._book.Add(new Figure(cat, 250).OnFoot(Width - 210, 44), RoundButton.Close(() => { }).Around(Width - 8, 10));
        // The book spans 155 to 1005 from top to bottom, so a title centred at 162 straddles its
        // upper edge. It is added after the book in order to lie on top of it.
        page.Screen.Add(page._book.Around(960, 580, Width, Height), new TitleBoard("Guest Book", 56, 460).Around(960, 162));
        return page;
    }

    void AddNeighbours()
    {
        (string Person, int Back, string Words)[] lines =
        [
            ("eric", 0x9CCBEA, "Good bench. Came back for it."), ("lily", 0xBFDD9A, "The llamas want tickets again."), ("william", 0xC9A3E4, "Forty-one steps to the bakery."),
            ("lisa", 0x9FD3C9, "Nobody leaves hungry, dear."), ("zazoza", 0xF6C15E, ""),
        ];
        for (int i = 0; i < lines.Length; i++)
        {
            var (person, back, words) = lines[i];
            float y = 122 + i * Row;
            _book.Add(Face(person, back, 46).Around(126, y));
            // Empty words mean a signature in paw prints: three of them, 92 apart, alternately 10
            // below and 12 above the row, turned by 10, 1 and -8.
            if (words != "")
            {
                // The box runs from y - 46 to y + 54. Centred in it, one line or two stay level
                // with the face and clear of the rule at y + 60.
                var line = Lettering.Sentence(words, 34);
                (line.Align, line.LineSpacing) = (new(0, .5f), 1.15f);
                _book.Add(line.At(204, y - 46, Fold - 260, 100));
            }
            else
                for (int paw = 0; paw < 3; paw++)
                    AddPaw(244 + paw * 92, y + (paw % 2 == 0 ? 10 : -12), 10 - paw * 9);
            _book.Add(Shape(new PlateShape(Palette.Biscuit, 2)).At(80, y + 60, Fold - 140, 3));
        }
    }

    /// <summary>Somebody has signed without a pen.</summary>
    void AddPaw(float x, float y, float turn)
    {
        var paw = new Panel { Object = { Angles = new(0, 0, turn) } };
        // The first entry is the pad, the other four are the toes. Despite their names, left and
        // top give the middle of each spot, shifted by 2, within the 54 by 50 of the paw.
        foreach (var (left, top, size) in ((float, float, float)[])[(24, 34, 30), (6, 20, 14), (18, 8, 15), (34, 8, 15), (46, 20, 14)])
            paw.Add(Shape(new PlateShape(Palette.Cocoa.Fade(.75f), size / 2)).Around(left + 2, top, size, size * .9f));
        _book.Add(paw.Around(x, y, 54, 50));
    }

    void AddInvitation()
    {
        // The right half starts at 780 + 64 = 844 and is 650 wide, which leaves 66 to the book's
        // edge at 1560. AddComplaint uses the same two numbers, so the halves match from screen to
        // screen.
        const float left = Fold + 64, width = Fold - 130;
        var words = Lettering.Sentence("One line is still free. It's yours if you like, today or never.", 42).Centred(1.3f);
        _book.Add(words.At(left, 92, width, 150));
        var line = Shape(new PlateShape(Palette.Butter.Fade(.6f), 30) { Line = (Palette.Crust, 5), IsDashed = true });
        line.Add(Face("avatarFarmer", 0xBFDD9A, 46).Around(72, 66));
        for (int i = 0; i < 5; i++)
        {
            // They are the player's to give.
            var star = Icons.Image("exp", 92);
            // Faded, so that the five read as still empty. Their centres run from 188 to 548, and
            // the last one ends at 594, within the 650 of the line.
            star.Color = Color.White.Fade(.4f);
            line.Add(star.Around(188 + i * 90, 64));
        }
        _book.Add(line.At(left, 280, width, 132));
        _book.Add(new BlockButton(Tone.Leaf, "Write something", 28) { FontSize = 46 }.At(left, 460, width, 116));
        _book.Add(new BlockButton(Tone.Milk, "Something bothers me", 26) { FontSize = 36 }.At(left, 600, width, 92), new BlockButton(Tone.Milk, "Another time", 26) { FontSize = 36 }.At(left, 708, width, 84));
    }

    void AddComplaint()
    {
        const float left = Fold + 64, width = Fold - 130;
        _book.Add(Lettering.Sentence("What bothers you? Sit down and tell us.", 42).Centred(1.3f).At(left, 92, width, 130));
        // The letter is 250 high around 360 and so ends at 485, just above the sentence at 486.
        // The teapot comes second and overlaps its right side.
        _book.Add(Icons.Image("letter", 250).Around(left + width / 2, 360), Icons.Image("teapot", 170).Around(left + width / 2 + 190, 400));
        _book.Add(Lettering.Sentence("A person reads it.", 36, Palette.Mocha).Centred().At(left, 486, width, 60));
        _book.Add(new BlockButton(Tone.Leaf, "Tell us", 28) { Glyph = "chat", FontSize = 46 }.At(left, 572, width, 116), new BlockButton(Tone.Milk, "Another time", 26) { FontSize = 36 }.At(left, 708, width, 84));
    }
}
