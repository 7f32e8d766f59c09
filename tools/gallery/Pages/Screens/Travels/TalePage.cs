/*
 * Shows a running tale as a window over the shore: its story on the left, its actions on the
 * right, and the inscription as a beam across the top. The constructor builds the whole window
 * from fixed samples, with AddBook and AddActions filling the content of the shared _window.
 * Create then awaits the shore with the closed gate and its people.
 */
namespace Corvane.Gallery;

/// <summary>A tale with all that can be done for it now. Instead of an awning it has the beam of the gate, whose words are found letter by letter.</summary>
public sealed class TalePage : LowRiverPage
{
    /// <summary>
    /// A step is a card's height and a gap of 22. Four cards end at 24 + 3 * 182 + 160 = 730,
    /// within the list's height of 764; a fifth would be cut off by the mask.
    /// </summary>
    const float CardsLeft = 560, CardsWidth = 1044, CardHeight = 160, Step = 182;

    readonly WoodPanel _window = new();

    TalePage() : base(new(-7.2f, 8.6f), 9.4f)
    {
        Veil();
        AddPurse();
        Screen.Add(new Counter("lampOil", 170) { Text = "14" }.At(1076, 12, 170, 64), new RoundButton(Tone.Sky, "help", 22).Around(1246, 42));
        Put(_window, Anchor.Center, 0, -66, 1660, 916);
        AddBook();
        AddActions();
        // The beam is 1716 wide on a window of 1660, so -28 lets it stick out equally at both
        // ends. Found is 23/60, rounded to .38: of the 32 characters, spaces included, the first
        // 12 shine, and only the reward at .25 is reached.
        _window.Add(new Inscription(1716, .38f, "23/60", [("surpriseBox", .25f), ("brickCrate", .5f), ("surpriseBox", .75f), ("shipMoonlight", 1)]).At(-28, -40));
        _window.Add(RoundButton.Close(() => { }).Around(1668, -36));
    }

    [Template("Gallery/Screens: Travels/Tale")]
    public static async Task<TalePage> Create()
    {
        var page = new TalePage();
        await page.AddShore("riverGate", ("meylin", -4.5f, 12.2f, 30, "talk"), ("ray", -7.7f, 13, 150, "idle"), ("zazoza", -6.4f, 12, 20, "idle"));
        return page;
    }

    void AddBook()
    {
        const float width = 478, height = 430;
        var frame = Shape(new BlockShape(Palette.Card, 30, 8));
        // GateFoot comes from a fixed cell and the view, not from the model, so it can be used
        // here before AddShore has run.
        var gate = Cell(GateFoot.X, 513);
        frame.Add(Photo(gate.X, gate.Y, 4.7f, width - 20, height - 28, 22).At(10, 10));
        _window.Content.Add(frame.At(36, 122, width, height));
        const string title = "Shallow Water";
        // The board lies across the frame's lower edge, with its middle 6 above it, and is
        // therefore added after the frame.
        _window.Content.Add(new TitleBoard(title, Placing.Fitting(title, 44, 370), 360).Around(36 + width / 2, 122 + height - 6));
        var story = Lettering.Sentence("The river dropped overnight. Behind the reeds stood a gate that nobody remembers building.", 30);
        _window.Content.Add(story.At(56, 622, width - 40, 220));
    }

    void AddActions()
    {
        var list = new Panel { With = [new Mask()] };
        AddCard(list, 0, "ray", 0xF6C15E, "A photo, before the water is back", 6, "3:41:12", new BlockButton(Tone.Leaf, "Do it"), ("lampOil", 14, 6));
        AddCard(list, 1, "eric", 0x9CD3EE, "Measure how deep it was", 4, "", new BlockButton(Tone.Leaf, "Do it"), ("lampOil", 14, 4), ("rope", 1, 2));
        AddCard(list, 2, "william", 0xCDB4E6, "Draw the arch, stone by stone", 5, "", new BlockButton(Tone.Sky, "Show"), ("bureau", 0, 1));
        AddCard(list, 3, "avani", 0xF7B98A, "Oil the hinges", 3, "", new BlockButton(Tone.Leaf, "Do it"), ("lampOil", 14, 8));
        _window.Content.Add(list.At(CardsLeft - 20, 112, CardsWidth + 40, 764));
    }

    /// <summary>
    /// Adds one action as a card. A time that is not empty makes the card yellow and hangs a pill
    /// with the time on its upper edge. The list masks what leaves it: the pill starts 20 above the
    /// card, and the first card lies 24 below the list's top, so the pill just fits.
    /// </summary>
    static void AddCard(Panel list, int row, string person, int back, string text, int letters, string time, BlockButton button, params ReadOnlySpan<(string Icon, int Have, int Need)> costs)
    {
        bool isTimed = time != "";
        var card = Shape(new BlockShape(isTimed ? new(Color.Hex(0xFFEFC4), Palette.White, Tone.Honey.Face, Palette.Cocoa) : Palette.Card, 30, 8));
        card.Add(Face(person, back, 60).At(22, 24));
        card.Add(Lettering.Plain(text, Placing.Fitting(text, 32, 620)).At(164, 18));
        float x = 164;
        foreach (var (icon, have, need) in costs)
        {
            // There are three cases. Lamp oil with 14 of 6 is enough: a green plate, "14/6" and a
            // check. Rope with 1 of 2 is not: a white plate with a red line, and the 1 in red. The
            // bureau is a place, so while it is missing it shows its name on a butter plate
            // instead of numbers.
            bool isEnough = have >= need, isPlace = icon == "bureau";
            var cost = new Panel { With = [new ShapeImage { Shape = isEnough || isPlace ? new PlateShape(isEnough ? Color.Hex(0xEAF3CF) : Palette.Butter, 29) : new PlateShape(Palette.White, 29) { Line = (Tone.Berry.Face, 3) }, TakesPointers = false }, new Row { Gap = 8, Align = new(.5f), Padding = new(14, 0, 20, 0), FitsWidth = true }], Rect = { Size = new(0, 58) } };
            cost.Add(Icons.Inline(icon, 76), Lettering.Plain(isPlace ? "Architecture Bureau" : isEnough ? $"{have}/{need}" : $"<color=#{Tone.Berry.Lip.ToHex()}>{have}</color>/{need}", 30, isEnough ? Tone.Leaf.Ink : Palette.Cocoa));
            if (isEnough)
                cost.Add(Badge.Check(15));
            card.Add(cost.At(x, 76));
            // The step is fixed, although each plate is as wide as its content. Two costs begin at
            // 164 and 390; a third would begin at 616 and come close to the letters around 712.
            x += 226;
        }
        card.Add(new Amount("gateLetter", $"+{letters}", 36).Around(712, 104));
        button.FontSize = 38;
        card.Add(button.At(804, 30, 216, 92));
        if (isTimed)
            card.Add(new Pill(46, new TimeLabel(time, Palette.Cocoa, 28)) { Color = Tone.Honey.Light }.At(820, -20));
        list.Add(card.At(20, 24 + row * Step, CardsWidth, CardHeight));
    }
}
