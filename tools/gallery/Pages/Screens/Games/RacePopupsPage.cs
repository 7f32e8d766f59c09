/*
 * Shows two windows side by side over one race: the one after a crash on the left, the one for
 * leaving on the right. Create first builds the world, with a wrecked plane at Crash and a flying
 * one at Flight, then veils it and adds the windows. Their photos are aimed at cells near those
 * two points, so the models and the pictures depend on the same constants. AddWay and AddCost draw
 * the rows that both windows share, fitted to the inner width they are given.
 */
namespace Corvane.Gallery;

/// <summary>A race that stops half-way: after a crash, and when the player wants to leave. Each window comes alone.</summary>
public sealed class RacePopupsPage : RiverPage
{
    const float Top = 146, Height = 886, Wide = 1080, Narrow = 720;

    /// <summary>
    /// Screen points, not cells. They place the planes, and Cell turns them, slightly shifted, into
    /// the places that the photos look at, so that a plane stays in its picture when its point
    /// moves.
    /// </summary>
    static readonly Vector2 Crash = new(740, 560), Flight = new(1500, 560);

    [Template("Gallery/Screens: Games/Race popups")]
    public static async Task<RacePopupsPage> Create()
    {
        var page = new RacePopupsPage();
        await page.AddRaceRiver();
        foreach (var (model, x, y, size, turn) in ((string, float, float, float, float)[])
            [
                ("reeds1", 560, 640, 1.1f, 0), ("reeds2", 640, 690, 1, 40), ("reeds1", 930, 650, 1.2f, 80), ("reeds2", 1010, 560, 1, 0), ("reeds1", 500, 500, 1, 0),
                ("kettleCafe3", 520, 96, 1, -45), ("bakery", 1330, 100, 1, -45), ("oak1", 320, 130, 1, 0), ("oak2", 1130, 130, 1, 90),
            ])
            await page.Stand(model, x, y, size, turn, movement: "");
        var plane = await page.Stand("racePlane", Crash.X, Crash.Y, 1.15f, 0, .1f, "");
        plane.Rotation = Rotation.FromDegrees(0, -122, 0) * Rotation.FromDegrees(0, 0, 62);
        // The path must match the model's own tree: if Find returns null, this line throws.
        plane.Find("body/plane/boosterFlag")!.Active = false;
        // Same point as the wreck but 1.6 up, against .1 for the plane, so the duck sits on top of
        // it.
        await page.Stand("duck", Crash.X, Crash.Y, 1, 0, 1.6f);
        await page.Fly("racePlane", Flight.X, Flight.Y, 1, Front, Up, "Flight");
        page.Veil(.59f);
        page.AddCrash();
        page.AddLeave();
        page.Screen.Add(new Counter("cash", 186) { Text = "128", HasPlus = true }.At(1612, 12, 186, 64));
        return page;
    }

    /// <summary>The cross was pressed once: somebody is only a few flags ahead.</summary>
    void AddCrash()
    {
        // The width inside the window's frame, 1080 - 28 = 1052. The places below are counted from
        // it: the photo, for example, is inner - 60 wide and starts at 30, which leaves 30 on both
        // sides.
        const float inner = Wide - 28;
        var paper = AddPopup("Hard Landing", 30, Top, Wide, Height);
        var place = Cell(Crash.X + 118, Crash.Y - 46);
        paper.Add(Photo(place.X, place.Y, 5, inner - 60, 420, 26).At(30, 66));
        AddWay(paper, 512, inner);
        AddCost(paper, inner);
        // The places 4 and 3 are literals here and are repeated in the sentence below, so they
        // must be changed together. The width of 430 is also that of the heading and the words,
        // which keeps the three parts of the bubble in one column.
        var rivals = new Panel { With = [new Row { Gap = 40, Align = new(.5f, 0) }], Rect = { Size = new(430, 136) }, Children = [Ranked("avatarFarmer", 0xC9E6A8, "4", Tone.Sky), new Glyph("chevronRight", 50) { Color = Palette.Mocha }, Ranked("avatarPilot", 0xF6D08A, "3", Tone.Honey)] };
        var words = Lettering.Sentence("Only 4 more, and place 3 with its award is yours!", 30);
        (words.Align, words.Rect.PreferredWidth) = (new(.5f), 430);
        var heading = Lettering.Plain("Leaving already?", 38);
        heading.Rect.PreferredWidth = 430;
        paper.Add(new Bubble(heading, words, rivals) { TailFrom = new(.96f, 1), TailLength = 40, Padding = new(28, 20, 28, 24) }.At(inner - 524, 96));
        // The second button begins 24 after the first, at 40 + 330 + 24 = 394, and takes the rest
        // up to 40 before the edge, hence inner - 434.
        paper.Add(new BlockButton(Tone.Milk, "Watch", 28) { Icon = "video", FontSize = 38 }.At(40, 712, 330, 112), new BlockButton(Tone.Plum, "Fly on", 28) { Icon = "cash", Price = "3", FontSize = 46 }.At(394, 712, inner - 434, 112));
    }

    void AddLeave()
    {
        const float inner = Narrow - 28;
        var paper = AddPopup("Leave the race?", 1156, Top, Narrow, Height);
        var place = Cell(Flight.X - 44, Flight.Y - 100);
        var photo = Photo(place.X, place.Y, 4.3f, inner - 60, 420, 26);
        photo.Add(new ShapeImage { Shape = new BuntingShape(6, 1, .3f, 0, .45f) { Length = 52 }, TakesPointers = false }.At(-30, 236, 286, 130));
        paper.Add(photo.At(30, 66));
        AddWay(paper, 512, inner);
        AddCost(paper, inner);
        // The width is given as 0 because the row fits it to its contents. That is also why the
        // bubble is put in place by its top right corner and not by a left edge.
        var lost = new Panel { With = [new Row { Gap = 12, Align = new(.5f), FitsWidth = true }], Rect = { Size = new(0, 76) }, Children = [Icons.Inline("flag", 96), Lettering.Plain("37", 46), new Badge("×2", Tone.Honey, 32), Lettering.Plain("will be gone", 32)] };
        Put(paper, new Bubble(lost) { TailFrom = new(.94f, 1), TailLength = 40, Padding = new(24, 14, 30, 16) }, Anchor.TopRight, -38, -96);
        paper.Add(new BlockButton(Tone.Milk, "Leave", 28) { FontSize = 38 }.At(40, 712, 250, 112), new BlockButton(Tone.Leaf, "I'll stay", 28) { FontSize = 42 }.At(314, 712, inner - 354, 112));
    }

    static Portrait Ranked(string person, int back, string place, Tone tone)
    {
        var face = Face(person, back, 50);
        face.Add(new Badge(place, tone, 22).Around(88, 84));
        return face;
    }

    static void AddCost(Panel paper, float inner) =>
        paper.Add(new Panel { With = [new Row { Gap = 14, Align = new(.5f) }], Children = [Icons.Inline("fuelCan", 88), Lettering.Sentence("This costs a can of fuel.", 32)] }.Around(inner / 2, 640, inner - 80, 80));

    /// <summary>
    /// The plane's icon is placed from the same part that fills the bar. With the wide window's
    /// inner width of 1052 the bar is 862 long and the plane is at 70 + 862 * .62 = 604; with the
    /// narrow one's 692 they are 502 and 381.
    /// </summary>
    static void AddWay(Panel paper, float y, float inner)
    {
        const float part = .62f;
        float width = inner - 190;
        paper.Add(new Bar(Tone.Sky, 44) { Value = part }.At(70, y, width, 44), Icons.Image("finishFlag", 112).Around(70 + width + 14, y + 2), Icons.Image("plane", 100).Around(70 + width * part, y + 22));
    }
}
