/*
 * Shows the main screen with counters, pins, wishes, occasions, menu and signpost, once at rest
 * and once while bread flies to the barn. Both views come from one constructor: collects leaves
 * out the pin of the bread and adds the cards and loaves of AddProgress. The pins hang at places
 * in the world, the other parts at the edges of the screen. On a narrow screen the book and the
 * progress stand lower.
 */
namespace Corvane.Gallery;

/// <summary>What a grown player sees all the time: people with their wishes at the left, what is on only for a while at the right, the ways to all places on a signpost.</summary>
public sealed class HudPage : ScreenPage
{
    const float Height = 10.4f;

    /// <summary>
    /// The mark check gives a check badge, an empty mark gives none, and other text is shown as it
    /// is.
    /// </summary>
    static readonly (string Person, int Back, string Place, string Mark)[] Places =
        [("sam", 0x7CC7BE, "Orders", "check"), ("eric", 0x8CC3EC, "Harbour", ""), ("william", 0xF6C15E, "Bureau", "!"), ("avani", 0xF3A9B4, "Sorting", "")];

    HudPage(bool collects)
    {
        // When goods are collected the bread is already on its way, so its pin is not hung.
        if (!collects)
            Hang(new Pin("bread"), 3.5f, 2.5f, 2.5f, new(.5f));
        Hang(new Pin("milk"), 7.5f, 2.5f, 1.9f, new(.5f));
        AddCounters(hasFace: true);
        AddQuests();
        AddOccasions();
        AddSignpost();
        Put(AddMenu(), new Badge("2"), Middle(Anchor.TopRight), -8, -8);
        if (collects)
            AddProgress();
    }

    [Template("Gallery/Screens: Home/Main screen")]
    public static Task<HudPage> Create() => Over(LandPage.Look(4.5f, 3.7f, Height), new HudPage(collects: false));

    [Template("Gallery/Screens: Home/Main screen, goods arrive")]
    public static Task<HudPage> Collect() => Over(LandPage.Look(4.5f, 3.7f, Height), new HudPage(collects: true));

    void AddQuests()
    {
        AddWish(0, "ted", 0xF6C15E, "", isDone: true);
        AddWish(1, "lily", 0xC9A3E4, "2/3");
        var book = Put(Icons.Image("book", 122), Anchor.TopLeft, 24, IsNarrow ? -502 : -436);
        Put(book, new Badge("1", radius: 20), Middle(Anchor.TopRight), -12, -22);
        Put(book, new Pill(40, Icons.Inline("storyPoints", 42), Lettering.Plain("3/5", 24)), Middle(Anchor.Bottom), 0, 6);
    }

    void AddOccasions()
    {
        AddOccasion(0, "seasonPoint", "3", new TimeLabel("12d", Palette.Cocoa));
        AddOccasion(1, "plane", "", new TimeLabel("2d 4h", Palette.Cocoa));
        var offer = AddOccasion(2, "gift", "!", new TimeLabel("48:10", Palette.Cocoa));
        var tip = Bubble.Tooltip("Ends soon!");
        (tip.TailFrom, tip.Padding) = (new(1, .5f), new(24, 18));
        // The pivot at the right middle sets the tip's right edge 34 to the left of the offer, and
        // the tail leaves from that same edge.
        Put(offer, tip, Anchor.Left with { Pivot = new(1, .5f) }, -34, 4);
        AddOccasion(3, "video", "", Icons.Inline("cash", 42), Lettering.Plain("+2", 24));
    }

    void AddSignpost()
    {
        Put(new ShapeImage { Shape = new BlockShape(Palette.Wood, 12, 6) }, Anchor.BottomLeft, 118, -20, 30, 384);
        for (int i = 0; i < Places.Length; i++)
        {
            var (person, back, place, mark) = Places[i];
            // The boards lie at 294, 216, 138 and 60 above the lower edge, odd ones 8 further
            // right. The pivot, a fifth from the left, is also the point around which they turn.
            var board = Put(Shape(new ArrowBoardShape(66)), Anchor.BottomLeft with { Pivot = new(.2f, .5f) }, 90 + i % 2 * 8, 294 - i * 78, 234, 66);
            // The bracket is -1 for even and 1 for odd boards, so they tilt by .022 radians to one
            // side and the other in turn.
            board.Object.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, (i % 2 * 2 - 1) * -.022f);
            Put(board, Lettering.Outlined(place, 27, Palette.Sign.Ink, Color.Hex(0xFFF3D6), .17f), Anchor.Left, 62, 4);
            Put(board, Face(person, back, 31), Middle(Anchor.Left), 16, 2);
            if (mark != "")
                Put(board, mark == "check" ? Badge.Check(18) : new Badge(mark, Tone.Honey, 18), Middle(Anchor.TopRight), -34, -4);
        }
    }

    /// <summary>Goods fly to the barn; below it stands what else they are good for.</summary>
    void AddProgress()
    {
        (string Icon, string Kind, string Text, float Value, Tone Tone)[] goals =
            [("farmBarn", "", "89/120", .742f, Tone.Honey), ("bread", "storyPoints", "4/6", .66f, Tone.Honey), ("bread", "seasonPoint", "17/20", .85f, Tone.Honey)];
        // How far the cards lie below the top; the loaves are placed from it too and move with
        // them.
        float y = IsNarrow ? 204 : 122;
        for (int i = 0; i < goals.Length; i++)
        {
            var (icon, kind, text, value, tone) = goals[i];
            var card = Put(Shape(new BlockShape(Palette.Card, 30, 6)), Anchor.Top, (i - 1) * 322, -y, 290, 70);
            var picture = Put(card, Icons.Image(icon, 92), Middle(Anchor.Left), 26, 4);
            if (kind != "")
                Put(picture, Icons.Image(kind, 56), Middle(Anchor.BottomRight), -4, 18);
            // The value is not worked out from the text: 89/120 comes with .742 and 17/20 with
            // .85, and they have to be changed together.
            Put(card, new Bar(tone, 38) { Value = value, Text = text }, Anchor.Left, 84, 3, 186, 38);
        }
        // On their way from the bakery.
        (float X, float Y, float Size, float Turn)[] breads = [(-8, 236, 74, 22), (-120, 190, 86, 8), (-252, 164, 98, -8)];
        // With y at 122 the first loaf lies at 26 - 122 - 236 = -332. The three grow and rise to
        // the left, towards the card of the barn at -322.
        foreach (var (x, below, size, turn) in breads)
            Put(Icons.Image("bread", size), Middle(Anchor.Top), x, 26 - y - below).Object.Angles = new(0, 0, turn);
    }
}
