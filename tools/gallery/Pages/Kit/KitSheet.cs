/*
 * Draws a fixed sheet of colours, buttons, lettering, counters, tiles, list rows and signs at
 * positions written as numbers. The constructor calls one method for each section, and these place
 * their parts through Head, Put, Middle and Left, which all end in the last Put. There the
 * distance from the top left corner becomes an anchor, a pivot and a position. The sections do not
 * know of each other, so a part that grows or moves can cover its neighbours.
 */
namespace Corvane.Gallery;

/// <summary>Shows the most important parts of the UI kit on one page of 1920 by 1080 UI units.</summary>
[Template("Gallery/UI kit/Overview")]
public sealed class KitSheet : PaperPage
{
    static readonly (string Name, Color Color)[] Colors =
    [
        ("Paper", Palette.Paper), ("Butter", Palette.Butter), ("Biscuit", Palette.Biscuit), ("Crust", Palette.Crust),
        ("Wood", Palette.Wood.Face), ("Mocha", Palette.Mocha), ("Cocoa", Palette.Cocoa),
        ("Leaf", Tone.Leaf.Face), ("Sky", Tone.Sky.Face), ("Honey", Tone.Honey.Face), ("Berry", Tone.Berry.Face), ("Plum", Tone.Plum.Face),
    ];

    public KitSheet()
    {
        AddColors();
        AddButtons();
        AddType();
        AddInformation();
        AddTiles();
        AddList();
        AddSigns();
    }

    void AddColors()
    {
        Head("Colours", 40, 40);
        // Samples 142 wide at steps of 154 leave gaps of 12. The twelfth begins at 40 + 11 * 154 =
        // 1734 and ends at 1876, so a thirteenth would run off the page, which is 1920 wide.
        for (int i = 0; i < Colors.Length; i++)
        {
            var (name, color) = Colors[i];
            float x = 40 + i * 154;
            // A block needs a whole tone, but the list holds single colours, so the other shades
            // are mixed: 40 percent of the way to white, and 25 percent of the way to Dim.
            var tone = new Tone(color, Color.Lerp(color, Palette.White, .4f), Color.Lerp(color, Palette.Dim, .25f), Palette.Cocoa);
            Put(new ShapeImage { Shape = new BlockShape(tone, 18, 7) }, x, 64, 142, 66);
            // 71 is half the width of the sample, which centres the name and the code below it.
            Middle(Lettering.Plain(name, 24), x + 71, 152);
            Middle(new Label { Text = color.ToHex(), Font = Fonts.Text, FontSize = 22, Color = Palette.Mocha }, x + 71, 180);
        }
    }

    void AddButtons()
    {
        Head("Buttons: normal, hover, pressed, disabled", 40, 232);
        (Tone, string)[] buttons =
            [(Tone.Leaf, "Go"), (Tone.Plum, "Gems"), (Tone.Honey, "Offer"), (Tone.Sky, "Visit"), (Tone.Berry, "Remove"), (Tone.Milk, "Later")];
        // The number of the state picks the column, so the heading must name the states in the
        // order of their values: a value of 3 lands at 40 + 3 * 196 = 628. The sixth row ends at
        // 256 + 5 * 92 + 78 = 794, above the next heading at 838.
        for (int row = 0; row < buttons.Length; row++)
            foreach (var state in Enum.GetValues<ControlState>())
                Put(new BlockButton(buttons[row].Item1, buttons[row].Item2) { FontSize = 30, ShownState = state },
                    40 + (int)state * 196, 256 + row * 92, 184, 78);
    }

    void AddType()
    {
        Head("Type", 40, 838);
        Left(Lettering.Outlined("Level up! 66", 66, Tone.Berry.Ink), 40, 888);
        Left(Lettering.Outlined("Title 48", 48), 490, 890);
        Left(Lettering.Plain("Heading 34", 34), 40, 956);
        Left(Lettering.Plain("Number 30", 30), 260, 956);
        Left(Text("Text 26, Nunito Bold", 26, Palette.Cocoa), 440, 957);
        Left(Text("Small 24, the smallest there is", 24, Palette.Mocha), 40, 1010);
        Left(Lettering.Outlined("On the world 30", 30), 440, 1010);
    }

    void AddInformation()
    {
        Head("Counters and bars", 860, 232);
        Put(new Counter("money") { Text = "24,350", HasPlus = true }, 884, 262);
        // Text and level are given separately and have to be kept in step by hand: 52 of 120 is
        // about .43, and 98 of 120 about .82. The same holds for the bars below, where 1,240 of
        // 1,800 is about .69.
        Put(new Counter("farmBarn", 210) { Text = "52/120", Level = .43f }, 1190, 262);
        Put(new Counter("farmBarn", 210) { Text = "98/120", Level = .82f }, 1440, 262);
        Put(new Counter("farmBarn", 210) { Text = "120/120", Level = 1 }, 1690, 262);
        Put(new Bar(Tone.Leaf) { Value = .3f, Text = "3/10" }, 860, 356, 300, 40);
        Put(new Bar(Tone.Honey) { Value = .69f, Text = "1,240 / 1,800" }, 1180, 356, 300, 40);
        Put(new Bar(Tone.Sky) { Value = 1, Text = "Done" }, 1500, 356, 220, 40);
        Middle(new Badge("2"), 1762, 376);
        Middle(new Badge("!", Tone.Honey), 1818, 376);
        Middle(Badge.Check(), 1874, 376);
    }

    void AddTiles()
    {
        Head("Tiles: normal, chosen, locked", 860, 440);
        Put(new ItemTile("carrot") { Time = "10m", Count = "9" }, 860, 470);
        Put(new ItemTile("strawberry") { Time = "25m", Count = "3", IsChosen = true }, 1034, 484);
        Put(new ItemTile("blueberry") { Lock = "Level 19" }, 1208, 470);

        Head("Goods: enough, missing", 1420, 440);
        Middle(Need("bread", 6, 4), 1496, 546);
        Middle(Need("strawberryJam", 1, 2), 1672, 546);
        // The subtractions lead from the point (1836, 646) to the top left corner that Put
        // expects, (1784, 522).
        Put(new Pin("bread", 52), 1836 - 52, 646 - 124);
    }

    void AddList()
    {
        Head("List", 860, 686);
        var bar = new Bar(Tone.Leaf, 34) { Value = .66f, Text = "4/6" };
        // The bar goes into a list row and not through the Put that sets a size, so it gets its
        // size here.
        bar.Rect.Size = new(250, 34);
        Put(new ListRow("sprout", "Green thumb", bar, new BlockButton(Tone.Sky, "Show")), 860, 712);
        Put(new ListRow("bread", "Fresh bread", Text("Ready to collect", 25, Palette.Mocha), new BlockButton(Tone.Leaf, "Collect")), 860, 840);
        (Tone, string)[] buttons = [(Tone.Milk, "settings"), (Tone.Berry, "close"), (Tone.Leaf, "add"), (Tone.Milk, "chevronRight"), (Tone.Sky, "help")];
        // Middle takes centres, so these run from 896 to 896 + 4 * 84 = 1232, whatever the size of
        // the buttons.
        for (int i = 0; i < buttons.Length; i++)
            Middle(new RoundButton(buttons[i].Item1, buttons[i].Item2, 35), 896 + i * 84, 1012);
    }

    void AddSigns()
    {
        Head("Signs, ribbon, tooltip", 1520, 686);
        Middle(new TitleBoard("Bakery", 40), 1700, 756);
        Middle(new Ribbon("New!", Tone.Berry, 41, 240), 1700, 848);
        Put(Bubble.Tooltip("Barn: 68 places left"), 1530, 918);
    }

    void Head(string text, float x, float y) => Left(Lettering.Plain(text, 28, Palette.Mocha), x, y);

    static Label Text(string text, float size, Color color) => new() { Text = text, Font = Fonts.Text, FontSize = size, Color = color };

    /// <summary>
    /// The method shares its name with the type: after new, and as the type of the result, the name
    /// means the type.
    /// </summary>
    static Need Need(string icon, int have, int need)
    {
        var good = new Need(icon);
        good.Show(have, need);
        return good;
    }

    // The following methods place components by their distance from the top left corner.

    void Put(UIComponent thing, float x, float y, float width, float height)
    {
        thing.Rect.Size = new(width, height);
        Put(thing, x, y);
    }

    /// <summary>
    /// The pivot (0, 1) is the top left corner of the thing, because pivots count y from the
    /// bottom.
    /// </summary>
    void Put(UIComponent thing, float x, float y) => Put(thing, x, y, new(0, 1));

    void Middle(UIComponent thing, float x, float y) => Put(thing, x, y, new(.5f));

    /// <summary>
    /// Places the left edge at half the height, so that letters of different sizes share a centre
    /// line, such as the 34 and the 30 at y = 956.
    /// </summary>
    void Left(UIComponent thing, float x, float y) => Put(thing, x, y, new(0, .5f));

    /// <summary>
    /// Callers count y downwards, but positions grow upwards, hence the minus: (860, 470) becomes
    /// (860, -470). The pivot decides which point of the thing lands there.
    /// </summary>
    void Put(UIComponent thing, float x, float y, Vector2 pivot)
    {
        thing.Rect.Anchor = Anchor.TopLeft with { Pivot = pivot };
        thing.Rect.Position = new(x, -y);
        Area.Object.AddChild(thing);
    }
}
