/*
 * Stages two story scenes between black bars. Build passes the large figures to Open, while
 * BuildClose has only models in the world; _isClose tells Fill which of the two it is. Fill works
 * from back to front: lamplight for the wide scene, then the bars and the skip button, then Speak
 * with its large figures or Talk with bubbles over the models. The order matters, because Speak
 * counts back through the children of the screen.
 */
namespace Corvane.Gallery;

/// <summary>A scene of the story: evening falls, bars close in, and whoever speaks steps in front of them.</summary>
public sealed class LetterboxPage : StoryPage
{
    const float Bar = 108;

    static readonly Color Black = Color.Hex(0x1C120C);

    /// <summary>
    /// Picks the light in the constructor, and in Fill both whether the lamps glow and whether Talk
    /// or Speak follows.
    /// </summary>
    readonly bool _isClose;

    LetterboxPage(bool isClose, float x, float y, float height, params (string Model, float X, float Y, float Turn, string Clip)[] things) : base(x, y, height, things)
    {
        _isClose = isClose;
        // The sun is low, or gone.
        Light = isClose ? (new(1.3f, .86f, .5f), new(.56f, .56f, .8f), new(.6f, .45f, .46f)) : Dusk;
    }

    /// <summary>The large figures of a message.</summary>
    [Template("Gallery/Screens: Story/Scene")]
    public static Task<LetterboxPage> Build() => Open(new LetterboxPage(false, -2.1f, -1.2f, 9.2f,
        ("lanternPost", -.6f, -1.1f, 0, ""), ("lanternPost", -4.4f, -1.1f, 0, ""), ("lisa", -3, -1.5f, -30, "joy"), ("lily", -1.2f, -5.4f, 0, "joy"), ("sam", -5.2f, -1.6f, -60, "wave"), ("william", -4.9f, -3.4f, -60, "idle")), "ted", "meylin");

    /// <summary>Bubbles over those who stand in the world.</summary>
    [Template("Gallery/Screens: Story/Scene in the world")]
    public static Task<LetterboxPage> BuildClose() => Open(new LetterboxPage(true, .35f, 6.75f, 5.2f,
        ("ted", -.75f, 7.75f, -62, "talk"), ("lisa", 1.45f, 6.55f, 2, "talk"), ("dog", .55f, 7.75f, -30, ""), ("milkCans", -2.3f, 6.2f, 0, ""), ("hayBale", 1.3f, 4.9f, 20, ""), ("flowerBed", 3, 7.6f, 0, "")));

    protected override void Fill()
    {
        // The same two places where Build puts its lantern posts. If a post moves, its light has
        // to move with it.
        if (!_isClose)
            foreach (var (x, y) in ((float, float)[])[(-.6f, -1.1f), (-4.4f, -1.1f)])
            {
                // What the lamp throws on the ground.
                var foot = Seen(x, y);
                // Squeezed to .58 of its height, 900 by 522, so that the round glow lies on the
                // ground as seen at a slant.
                Put(Screen, Glow.Image(900, Color.Hex(0xFFB648).Fade(.34f)).Around(foot.X, foot.Y)).Object.Scale = new(1, .58f, 1);
                AddLamp(Seen(x, y, 1.32f), 420);
            }
        // The anchors stretch each bar across the screen, so the width adds 0 and just the height
        // is given.
        foreach (var anchor in (Anchor[])[Anchor.FillTop, Anchor.FillBottom])
            Put(new Image { Color = Black }, anchor, 0, 0).Rect.Size = new(0, Bar);
        // 18 from the top and 72 high, which leaves another 18 below it within the bar of 108.
        Put(new BlockButton(Tone.Milk, "Skip", 22) { Glyph = "speedUp", FontSize = 30 }, Anchor.TopRight, -32, -18, 176, 72);
        if (_isClose)
            Talk();
        else
            Speak();
    }

    void Speak()
    {
        // Who listens stands behind the bar.
        var listener = Put(Screen, Person("meylin", 740, isMirrored: true).OnFoot(300, 1120));
        listener.IsQuiet = true;
        // At this point the last four children are the two bars, the button and the listener.
        // Count - 4 is the place of the first bar, so the listener slips behind both. This has to
        // happen before the speaker is added, and anything new put up after the bars changes the
        // 4.
        listener.Object.SiblingIndex = Screen.Object.Children.Count - 4;
        Screen.Add(Person("ted", 980).OnFoot(1580, 1290));
        var line = Put(Bubble.Line("Ted", "And the first one just came on. Over our square!", 600, 40), Anchor.BottomRight, -642, 250);
        line.TailFrom = new(1, .5f);
        AddNext(line);
    }

    void Talk()
    {
        // The ground points are those of the two models in BuildClose; the third number lifts the
        // bubble's tail to the height of their heads. Move a model and its bubble together.
        var (ted, lisa) = (Seen(-.75f, 7.75f, 1.2f), Seen(1.45f, 6.55f, 1.12f));
        // What was said before stays until the scene goes on.
        var first = Bubble.Line("Ted", "He came out! Look at that ear!", 330, 34);
        (first.TailFrom, first.Color) = (new(.6f, 0), Palette.Butter);
        var second = Bubble.Line("Lisa", "Small paws, dear. And they know where the milk stands.");
        second.TailFrom = new(.3f, 0);
        Screen.Add(first.Over(ted.X, ted.Y), second.Over(lisa.X, lisa.Y));
        // The button to go on belongs to the latest line, not to the one that is left standing.
        AddNext(second);
    }

    /// <summary>A tap goes on.</summary>
    static void AddNext(Bubble line) => Put(line, new RoundButton(Tone.Leaf, "next", 27) { Rect = { IgnoresLayout = true } }, Middle(Anchor.BottomRight), -34, 6);
}
