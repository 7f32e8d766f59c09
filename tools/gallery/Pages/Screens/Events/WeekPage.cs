/*
 * Builds three still pictures of a newspaper event, each over the same view of the land. For
 * Create and Tasks the constructor hangs one wide sheet from a rod, and AddWeek then fills it with
 * a head and seven columns, one for a day; Tasks lays a dim layer and a smaller sheet of ads over
 * that. End takes the other way through the constructor and brings a sheet of its own. The columns
 * get their place from AddColumn and Left, which leave room for today's wide one, and are then
 * filled in their own coordinates.
 */
namespace Corvane.Gallery;

/// <summary>The town's big week: a front page that fills from day to day.</summary>
public sealed class WeekPage : ScreenPage
{
    /// <summary>
    /// Closed and Open are widths of columns. Six closed ones, an open one and six gaps make 1748;
    /// they start at 36 and end at 1784, inside the 1812 of the sheet. Whoever widens one of them
    /// has to find the room here.
    /// </summary>
    const float Width = 1812, Closed = 172, Open = 596, Gap = 20, Top = 300, Height = 640;

    /// <summary>
    /// Counted from zero, so the second column is the open one. AddWeek passes fixed days, 0 as
    /// past and 2 to 6 as still to come, and those calls must change together with this number.
    /// </summary>
    const int Current = 1;

    readonly Panel _paper;

    WeekPage(bool isOver = false)
    {
        Veil(isOver ? .59f : .35f);
        // Without the week there is no rod either. The field gets an empty panel that isn't put on
        // the page, so AddWeek needs a page made with false; AddExtra doesn't touch the field.
        if (isOver)
        {
            _paper = new();
            return;
        }
        // With an anchor, a negative y leads down from the top. The sheet starts at 58 and the rod
        // reaches from 34 to 78, so the sheet's upper edge is hidden behind the rod.
        _paper = Put(Shape(new NewspaperShape()), Anchor.Top, 0, -58, Width, 974);
        var rod = Put(Shape(new BlockShape(Palette.Wood, 19, 9)), Anchor.Top, 0, -34, Width + 20, 44);
        foreach (var end in (Anchor[])[Anchor.Left, Anchor.Right])
            Put(rod, Shape(new BlockShape(Palette.Sign, 31, 9)), Middle(end), 0, 0, 62, 66);
        // He looks over the rod, to see who reads his paper.
        Put(rod, Icons.Image("ray", 196).At(34, -34));
        Put(rod, RoundButton.Close(() => { }), Middle(Anchor.Right), -8, -2);
    }

    [Template("Gallery/Screens: Events/Week")]
    public static async Task<WeekPage> Create()
    {
        var page = new WeekPage();
        page.AddWeek();
        return await Over(LandPage.Look(4, 3, 11), page);
    }

    [Template("Gallery/Screens: Events/Week tasks")]
    public static async Task<WeekPage> Tasks()
    {
        var page = new WeekPage();
        page.AddWeek();
        page.AddTasks();
        return await Over(LandPage.Look(4, 3, 11), page);
    }

    [Template("Gallery/Screens: Events/Week end")]
    public static async Task<WeekPage> End()
    {
        var page = new WeekPage(isOver: true);
        page.AddExtra();
        return await Over(LandPage.Look(4, 3, 11), page);
    }

    void AddWeek()
    {
        AddHead();
        AddPast(0, "ted", "Fields Seen Growing", 5);
        AddToday();
        AddSoon(2, "victoria", "Town Smells of Bread", "Victoria brings the whole class.");
        AddSoon(3, "avani", "Ugly Apple Makes Fine Juice", "Avani has been waiting all year.");
        AddSoon(4, "eric", "Ship Leaves on Time", "Eric has agreed to two questions.");
        AddSoon(5, "william", "Hammer Heard Before Breakfast", "William has sharpened nine pencils.");
        AddSoon(6, "ray", "Everyone Invited!", "The feast. Bring a chair.");
    }

    /// <summary>Today's tasks are the small ads inside.</summary>
    void AddTasks()
    {
        // This fills the page and dims what AddWeek has put there, so AddWeek must have run
        // before. What is added from here on stays bright.
        Put(new Image { Color = Palette.Dim.Fade(.59f) }, Anchor.Fill);
        const float wide = 1240, high = 880;
        var page = Put(Shape(new NewspaperShape()), Anchor.Center, 0, -6, wide, high);
        Put(page, Lettering.Plain("Make the news!", 66).Centred().Around(wide / 2 + 60, 78, 700, 80));
        Put(page, Icons.Image("lisa", 240).At(54, -86));
        foreach (var (y, height) in new[] { (146f, 7f), (158f, 3f) })
            Put(page, Shape(new PlateShape(Palette.Cocoa, height / 2)).At(40, y, wide - 80, height));
        var ads = new[] { ("feed", "Feed the animals"), ("milk", "Collect what they give"), ("feedMill", "Grind feed"), ("grass", "Cut tall grass") };
        for (int i = 0; i < ads.Length; i++)
        {
            // i % 2 picks the column and i / 2 the row: the third ad (i = 2) lands at 44, 522. The
            // right column ends at 44 + 584 + 568 = 1196, which leaves 44 of the 1240 as at the
            // left. i % 3 is 0 for the first and the last ad, so one diagonal has its own colour.
            var ad = Put(page, Shape(new PlateShape(i % 3 == 0 ? Color.Hex(0xFFF6DC) : Palette.White, 16) { Line = (Palette.Mocha.Fade(.6f), 4), IsDashed = true }).At(44 + i % 2 * 584, 188 + i / 2 * 334, 568, 316));
            Put(ad, Shape(new PlateShape(Color.Hex(0xEFF5D4), 116)).Around(142, 158, 232, 232));
            Put(ad, Icons.Image(ads[i].Item1, 236).Around(142, 154));
            var text = Put(ad, Lettering.Plain(ads[i].Item2, 38).At(282, 36, 262, 110));
            (text.Wraps, text.Align, text.LineSpacing) = (true, new(0, .5f), 1.15f);
            Put(ad, Shape(new LinesShape(Palette.Mocha.Fade(.25f))).At(284, 160, 240, 34));
            Put(ad, new BlockButton(Tone.Sky, "Show", 24) { FontSize = 36 }.At(282, 212, 244, 78));
        }
        Put(page, RoundButton.Close(() => { }), Middle(Anchor.TopRight), -10, -8);
    }

    /// <summary>The extra page after the last day: its awards are coupons.</summary>
    void AddExtra()
    {
        const float wide = 1320, high = 960;
        var page = Put(Shape(new NewspaperShape()), Anchor.Center, 0, 0, wide, high);
        Put(page, Photo(-1, -2, 10.5f, wide - 88, 404, 14).At(44, 134));
        Put(page, new Ribbon("Extra! Extra!", Tone.Berry, 62, 560).Around(wide / 2, 66));
        string[] people = ["lisa", "ted", "ray", "lily", "eric"];
        // The third person is the star: larger, and 20 higher, so that the lower edges still
        // nearly meet (386 + 165 = 551 beside 406 + 141 = 547). The factor i - 2 centres exactly
        // five people.
        for (int i = 0; i < people.Length; i++)
            Put(page, Icons.Image(people[i], i == 2 ? 330 : 282).Around(wide / 2 + (i - 2) * 226, i == 2 ? 386 : 406));
        Put(page, Lettering.Plain("Town Has Best Week Ever", 60).Centred().Around(wide / 2, 590, wide - 100, 72));
        var awards = new[] { ("neighbourBasket", "8"), ("harvestHamper", "6"), ("cash", "15"), ("goldenFeed", "3"), ("plank", "9") };
        for (int i = 0; i < awards.Length; i++)
        {
            // Five coupons fill the width between margins of 44: the last starts at 44 + 4 * 249.5
            // = 1042 and ends at 1276 of 1320. Another award needs a smaller step and width.
            var coupon = Put(page, Shape(new PlateShape(i % 2 == 0 ? Color.Hex(0xFFF1C9) : Color.Hex(0xEAF3CF), 18) { Line = (Palette.Mocha, 5), IsDashed = true }).At(44 + i * 249.5f, 644, 234, 186));
            Put(coupon, Icons.Image(awards[i].Item1, 150).Around(117, 78));
            Put(coupon, Lettering.Outlined(awards[i].Item2, 40).Around(117, 154));
        }
        Put(page, Icons.Image("scissors", 124).Around(30, 648)).Object.Angles = new(0, 0, 102);
        Put(page, new BlockButton(Tone.Leaf, "Cut them out", 32) { FontSize = 46 }, Anchor.Bottom, 0, -26, 480, 116);
    }

    void AddHead()
    {
        Put(_paper, Lettering.Plain("Corvane in the News", 74).Centred().Around(Width / 2, 74, 900, 90));
        Put(_paper, new Bubble(Lettering.Plain("Seven days,", 26), Lettering.Plain("seven articles!", 26)) { Padding = new(20, 8), TailFrom = new(0, .5f), TailLength = 22 }.At(236, 28));
        Put(_paper, new RoundButton(Tone.Sky, "help", 30).Around(Width - 80, 74));
        // A thick rule and a thin one: the first ends at 143, the second starts at 148. Half the
        // height as the radius makes their ends round.
        foreach (var (y, height) in new[] { (136f, 7f), (148f, 3f) })
            Put(_paper, Shape(new PlateShape(Palette.Cocoa, height / 2)).At(36, y, Width - 72, height));
        Put(_paper, Icons.Image("frontPage", 112).Around(98, 218));
        Put(_paper, Lettering.Outlined("7", 44).Around(98, 254));
        Put(_paper, new AwardTrack(Tone.Honey, Width - 260, .35f, 44, ("neighbourBasket", "2"), ("cash", "3"), ("harvestHamper", ""), ("cash", "5"), ("harvestHamper", "2")).Around(Width / 2 + 60, 216));
    }

    /// <summary>
    /// Days after the current one move right by what the open column has more than a closed one.
    /// Day 1 starts at 36 + 192 = 228 and ends at 824; day 2 starts at 36 + 384 + 424 = 844, one
    /// gap later.
    /// </summary>
    static float Left(int day) => 36 + day * (Closed + Gap) + (day > Current ? Open - Closed : 0);

    Panel AddColumn(int day, float width)
    {
        float left = Left(day);
        // The line stands in the middle of the gap before the column: for day 2 it is centred at
        // 834, between 824 and 844. The first column has no neighbour at its left and gets none.
        if (day > 0)
            Put(_paper, Shape(new PlateShape(Palette.Biscuit, 1.5f)).At(left - Gap / 2 - 1.5f, Top, 3, Height));
        return Put(_paper, new Panel().At(left, Top, width, Height));
    }

    void AddPast(int day, string person, string head, int points)
    {
        var column = AddColumn(day, Closed);
        Put(column, Lettering.Plain("Printed", 26, Palette.Mocha).Centred().At(0, 0, Closed, 36));
        AddPerson(column, person, Color.Hex(0xF4D79A), false);
        AddText(column, head, "In print, with hardly a misprint.", Palette.Cocoa, Palette.Mocha.Fade(.3f));
        var stamp = Put(column, Shape(new PlateShape(Color.Hex(0xFFF1C9), 62) { Rim = (Tone.Honey.Face, 6) }).Around(Closed / 2, 548, 124, 124));
        Put(stamp, Icons.Image("frontPage", 96), Anchor.Center, 0, 10);
        Put(stamp, Lettering.Outlined($"+{points}", 38), Middle(Anchor.Bottom), 0, 18);
        stamp.Object.Angles = new(0, 0, 8);
    }

    /// <summary>
    /// Uses the same places as AddPast, so printed and coming days line up; only a dashed ring with
    /// a grey sheet waits where the stamp will be.
    /// </summary>
    void AddSoon(int day, string person, string head, string text)
    {
        var column = AddColumn(day, Closed);
        // Only the day right after Current is "Tomorrow", here day 2; the others that come here
        // are "Later".
        Put(column, Lettering.Plain(day == Current + 1 ? "Tomorrow" : "Later", 26, Palette.Mocha).Centred().At(0, 0, Closed, 36));
        AddPerson(column, person, Palette.Butter, true);
        AddText(column, head, text, Palette.Mocha, Palette.Biscuit.Fade(.55f));
        var place = Put(column, Shape(new PlateShape(Color.Clear, 62) { Line = (Palette.Crust, 4), IsDashed = true }).Around(Closed / 2, 548, 124, 124));
        var sheet = Put(place, Icons.Image("frontPage", 90), Anchor.Center, 0, 0);
        (sheet.Material, sheet.Color) = (Grey.Material, Color.White.Fade(.35f));
    }

    /// <summary>Headline and sentence, and small print down to the stamp.</summary>
    static void AddText(Panel column, string head, string text, Color color, Color print)
    {
        // The stamp, or its dashed ring, is 124 high around 548 and so begins at 486. Text and
        // small print end 12 above it.
        const float bottom = 474;
        float top = 234;
        foreach (var label in (Label[])[Lettering.Plain(head, 27, color).Centred(1.08f), Lettering.Sentence(text, 24, Palette.Mocha)])
        {
            (label.Align, label.LineSpacing) = (new(.5f, 1), 1.1f);
            // A label's height comes from measuring it at its final width, after its line spacing
            // is set, as both change the result. A headline may be 8 wider than the column, 4 at
            // each side. The next label starts 10 below this one, so long headlines push the
            // sentence down.
            float over = label.Font == Fonts.Title ? 8 : 0, height = label.Measure(Closed + over).Y + 2;
            Put(column, label.At(-over / 2, top, Closed + over, height));
            top += height + 10;
        }
        // The small print takes what the two labels leave. If they end at 404, it runs from 410 to
        // 474; with 24 or less left it is dropped, as there would be no room for proper lines.
        if (bottom - top > 24)
            Put(column, Shape(new LinesShape(print)).At(4, top + 6, Closed - 8, bottom - top - 6));
    }

    /// <summary>
    /// The picture is 200 wide in a photo of 172 and hangs 22 below its edge; the mask cuts it to
    /// the rounded plate. The photo ends at 226, just above the 234 where AddText begins.
    /// </summary>
    void AddPerson(Panel column, string person, Color back, bool isSoon)
    {
        var photo = new Panel { With = [new ShapeImage { Shape = new PlateShape(back, 12) }, new Mask()] };
        Put(column, photo.At(0, 42, Closed, 184));
        var picture = Put(photo, Icons.Image(person, 200), Anchor.Bottom, 0, -22);
        if (isSoon)
            (picture.Material, picture.Color) = (Grey.Material, Color.White.Fade(.6f));
    }

    void AddToday()
    {
        var column = AddColumn(Current, Open);
        Put(column, Photo(7.4f, 2.9f, 4.6f, Open, 288, 14).At(0, 0));
        // It starts at 328 and is 292 wide, so it reaches 24 beyond the column. That works because
        // the column, unlike the photos in AddPerson, has no mask.
        Put(column, Icons.Image("lisa", 292).At(Open - 268, 10));
        Put(column, new Ribbon("Today's paper", Tone.Berry, 30, 170).At(32, 14));
        Put(column, new Pill(48, new TimeLabel("8h 20m", Palette.Cocoa, 28)), Anchor.TopLeft, 18, -228);
        // A longer headline wraps, and may shrink down to 34, to stay in its 66 high place above
        // the sentence at 356.
        var head = Put(column, Lettering.Plain("Cow Declines Interview", 50).At(2, 292, Open - 4, 66));
        (head.Wraps, head.Align, head.MinFontSize) = (true, new(0, .5f), 34);
        var text = Put(column, Lettering.Sentence("Feed them all, dear, and collect. Hungry cows don't pose.", 27, Palette.Mocha).At(4, 356, Open - 8, 70));
        text.LineSpacing = 1.15f;
        Put(column, Icons.Image("newsLine", 96).Around(44, 478));
        Put(column, Lettering.Outlined("126", 36).Around(44, 510));
        Put(column, new AwardTrack(Tone.Leaf, Open - 104, .46f, 38, ("feed", "10"), ("neighbourBasket", ""), ("goldenFeed", ""), ("neighbourBasket", ""), ("harvestHamper", "")).Around(Open / 2 + 46, 476));
        // 536 + 104 is the column's full Height of 640, so the button closes the column at the
        // bottom.
        Put(column, new BlockButton(Tone.Leaf, "Make news", 28) { FontSize = 44, Icon = "megaphone" }.At(0, 536, Open, 104));
    }
}
