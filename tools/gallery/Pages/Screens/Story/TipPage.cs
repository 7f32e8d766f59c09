/*
 * Shows a town in which a neighbour waves near three cows and says in a bubble where their feed
 * is. Build hands the page to Open, which sets up the town and only then calls Fill for the
 * counters, the pin, the bubble and its reward.
 */
namespace Corvane.Gallery;

/// <summary>A neighbour who has seen something to do, and says so where it is.</summary>
public sealed class TipPage : StoryPage
{
    /// <summary>
    /// Used both to stand her in the town and, through Seen, to place the bubble, so the words
    /// follow when she is moved.
    /// </summary>
    const float LisaX = 6.15f, LisaY = 4.35f;

    TipPage() : base(6.5f, 3.7f, 7.6f,
        ("wheatField3", 2, 6, 0, ""), ("cornField2", 4, 6, 0, ""), ("wheatField1", 6, 6, 0, ""), ("field", 2, 8, 0, ""), ("carrotField2", 4, 8, 0, ""), ("wheatField3", 6, 8, 0, ""),
        ("cow", 6.6f, 3.2f, 0, ""), ("cow", 7.7f, 3.3f, 0, ""), ("cow", 8.4f, 3, 0, ""), ("lisa", LisaX, LisaY, -52, "wave"), ("milkCans", 9.5f, 3.9f, 0, ""), ("ted", 1.3f, 4.5f, -30, "work"))
    {
    }

    [Template("Gallery/Screens: Story/Tip")]
    public static Task<TipPage> Build() => Open(new TipPage());

    protected override void Fill()
    {
        AddCounters(SamplePlayer.Young);
        AddMenu();

        Hang(new Pin("feed", 52) { IsReady = false }, 8.3f, 2.6f, 1.5f);

        var head = Seen(LisaX, LisaY, 1.2f);
        var words = Bubble.Speech("Hear that, dear? That is a hungry moo. The feed is in the mill!", 400, 30);
        (words.TailFrom, words.TailLength, words.Radius, words.Padding) = (new(.66f, 0), 34, 34, new(34, 28, 34, 46));
        Screen.Add(words.Over(head.X, head.Y));
        // What listening brings.
        Put(words, new Pill(54, new Amount("money", "15", 28), new Amount("exp", "2", 28)) { Color = Palette.Butter, Rect = { IgnoresLayout = true } }, Anchor.BottomLeft with { Pivot = new(0, .5f) }, 30, 2);
    }
}
