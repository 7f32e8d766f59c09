/*
 * Shows the story journal at a moment in its fifth chapter. Fill veils the town, adds the purse
 * and opens a stall window, whose content three methods share: AddLanterns hangs the row of
 * chapters at the top, AddChapter takes the lower left and AddQuests the lower right. Chapters and
 * Now decide which lanterns burn and which title is shown; the quests come from a table of their
 * own.
 */
namespace Corvane.Gallery;

/// <summary>The story journal. A lantern hangs from the awning for each chapter, and burns when it is told.</summary>
public sealed class JournalPage : StoryPage
{
    static readonly Color Evening = Color.Hex(0x5568B5);

    /// <summary>
    /// Told in this order, and each index is also a place in the row of lanterns. The spacing there
    /// is made for eight: 117 + 7 * 199.7 is about 1515.
    /// </summary>
    static readonly string[] Chapters = ["The Dark Square", "The Harbour Wakes", "Unsent Letters", "The Loom Sings Again", "A Play of Shadows", "The Road Uphill", "The Lantern Makers", "The Night of Lights"];

    /// <summary>The fifth is being told.</summary>
    const int Now = 4;

    JournalPage() : base(-2, -1, 15)
    {
    }

    [Template("Gallery/Screens: Story/Journal")]
    public static Task<JournalPage> Build() => Open(new JournalPage(), "lily");

    protected override void Fill()
    {
        Veil();
        AddPurse();
        var window = new StallWindow("Lantern Tales", Evening);
        Put(window, Anchor.Center, 0, -62);
        AddLanterns(window.Content);
        AddChapter(window.Content);
        AddQuests(window.Content);
    }

    static void AddLanterns(Panel paper)
    {
        for (int i = 0; i < Chapters.Length; i++)
        {
            bool isTold = i < Now, isNow = i == Now;
            // Lanterns hang by turns 6 and 22 low. The current one always takes 22 and is larger,
            // although its even index would give it 6.
            float x = 117 + i * 199.7f, drop = isNow ? 22 : i % 2 == 0 ? 6 : 22, size = isNow ? 210 : 164;
            var above = Anchor.TopLeft with { Pivot = new(.5f, 1) };
            // Hung up behind the awning.
            Put(paper, new Image { Color = Color.Hex(0x8B6242) }, above, x, 60, 5, 70 + drop);
            if (isTold || isNow)
            {
                // Added before the lantern, so that it shines from behind. It is 1.65 times as
                // wide: about 271 for a lantern of 164.
                var glow = Icons.Image("fx-glow", size * 1.65f);
                glow.Color = Color.Hex(0xFFC24A).Fade(isNow ? .9f : .55f);
                Put(paper, glow, above with { Pivot = new(.5f) }, x, -drop - size * .5f);
            }
            // The cord starts 60 above the paper and ends at -10 - drop, while the lantern begins
            // at 8 - drop. They overlap by 18, so no gap shows between them.
            var lantern = Put(paper, Icons.Image(isTold || isNow ? "storyPoints" : "lanternOut", size), above, x, -drop + 8);
            // Told chapters get a check, the others their number, i + 1. The current lantern is
            // larger, so its badge is too, and sits a little further in.
            if (isTold)
                Put(lantern, Badge.Check(21), Middle(Anchor.BottomRight), -36, 32);
            else
                Put(lantern, new Badge($"{i + 1}", isNow ? Tone.Honey : Tone.Off with { Face = Tone.Off.Lip }, isNow ? 27 : 21), Middle(Anchor.BottomRight), isNow ? -44 : -36, isNow ? 38 : 32);
        }
    }

    static void AddChapter(Panel paper)
    {
        var page = Put(paper, Shape(new BlockShape(Palette.Card, 28, 7)), Anchor.TopLeft, 24, -232, 610, 526);
        // The title below follows Now, but this number and the name of the chest are written out.
        // Whoever moves Now has to change them as well.
        Put(page, Lettering.Plain("Chapter 5", 26, Palette.Mocha), Anchor.Top, 0, -16);
        Put(page, Lettering.Plain(Chapters[Now], 44), Anchor.Top, 0, -44);

        // What it is about, by lantern light.
        var stage = Put(page, Shape(new WellShape(Color.Hex(0x7484CC), Color.Hex(0x5566AE), 26)), Anchor.Top, 0, -112, 566, 246);
        // Offsets from the middle of the stage, with y upwards. They have to stay within 283 to
        // either side and 123 up or down, half of its 566 by 246.
        foreach (var (x, y, size) in ((float, float, float)[])[(-236, 82, 34), (-6, 92, 26), (48, 40, 22), (250, 96, 30), (-254, -10, 20)])
            Put(stage, Icons.Image("fx-sparkle", size), Anchor.Center, x, y).Color = Color.Hex(0xFFF0B8);
        // Shares x = -110 with the theatre and comes before it, so the light lies behind the
        // theatre and not over it.
        Put(stage, Glow.Image(430, Color.Hex(0xFFB648).Fade(.6f)), Middle(Anchor.Bottom), -110, 100);
        Put(stage, Icons.Image("shadowTheatre2", 278), Anchor.Bottom, -110, -2);
        Put(stage, Person("lily", 262), Anchor.Bottom, 150, 0);

        var bar = Put(page, new Bar(Tone.Honey, 46) { Value = .57f, Text = "44 / 50" }, Anchor.BottomLeft, 92, 86, 326, 46);
        Put(bar, Icons.Image("storyPoints", 104), Middle(Anchor.Left), -14, 4);
        // What is in the chest.
        Put(page, Shape(new PlateShape(Palette.Butter, 27)), Anchor.BottomLeft, 28, 20, 480, 54);
        Put(page, Icons.Image("chapter5Chest", 190), Anchor.BottomRight, 2, 8);
        // Ends at 34 + 384 = 418, just before the chest, which covers the plate from 610 + 2 - 190
        // = 422 on.
        Put(page, new Panel { With = [new Row { Gap = 20, Align = new(.5f) }], Children = [new Amount("money", "8,000", 27), new Amount("cash", "5", 27), new Amount("glass", "8", 27)] }, Anchor.BottomLeft, 34, 20, 384, 54);
    }

    static void AddQuests(Panel paper)
    {
        (string Face, int Back, string Title, string Icon, float Done, string Progress, string Money, string Points)[] quests =
        [
            ("jeff", 0xF6C15E, "Build Jeff's house", "jeffHouse2", 1, "", "1,700", "4"),
            ("lily", 0xF9C7D4, "Cook 10 pumpkin soups", "pumpkinSoup", .6f, "6/10", "2,200", "3"),
            ("william", 0xC9A3E4, "Help the town grow", "population", .35f, "21/60", "2,200", "3"),
        ];
        for (int i = 0; i < quests.Length; i++)
        {
            // Done fills the bar and Progress is the text on it. Nothing ties the two together, so
            // they must agree by hand: 21/60 is .35. A finished quest shows no bar and leaves
            // Progress empty.
            var quest = quests[i];
            bool isDone = quest.Done >= 1;
            // with makes a changed copy, so the green of a finished quest doesn't touch
            // Palette.Card for the others. Rows are 166 high and 180 apart; three of them take 2 *
            // 180 + 166 = 526, exactly the height of the chapter's page.
            var row = Put(paper, Shape(new BlockShape(isDone ? Palette.Card with { Face = Color.Hex(0xF3F8E2), Lip = Color.Hex(0xB9CF86) } : Palette.Card, 28, 7)), Anchor.TopLeft, 658, -232 - i * 180, 950, 166);
            Put(row, Face(quest.Face, quest.Back, 60), Anchor.Left, 24, -4);
            Put(row, Lettering.Plain(quest.Title, 34), Anchor.TopLeft, 168, -18);
            if (isDone)
                Put(row, Lettering.Plain("Ready to collect", 27, Tone.Leaf.Ink), Anchor.TopLeft, 168, -66);
            else
                Put(row, new Bar(Tone.Leaf, 36) { Value = quest.Done, Text = quest.Progress }, Anchor.TopLeft, 168, -66, 330, 36);
            Put(row, Icons.Image(quest.Icon, 132), Anchor.Right, -242, 4);
            Put(row, new Panel { With = [new Row { Gap = 22, Align = new(0, .5f) }], Children = [new Amount("storyPoints", quest.Points, 27), new Amount("money", quest.Money, 27)] }, Anchor.BottomLeft, 166, 15, 360, 44);
            Put(row, isDone ? new BlockButton(Tone.Leaf, "Collect") { FontSize = 34 } : new BlockButton(Tone.Sky, "Show") { FontSize = 34 }, Anchor.Right, -24, 4, 204, 88);
            // Goes by the place in the table and not by the quest: if the order changes, the mark
            // stays on the second row.
            if (i == 1)
                Put(row, new Badge("!", Tone.Honey, 22), Middle(Anchor.TopRight), -14, -10);
        }
    }
}
