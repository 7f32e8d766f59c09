/*
 * Dims a farm scene except for two bright places, the wheat tile and a row of three fields, and
 * leads a dotted way with a hand across those fields. Open loads the speaker and the town before
 * it calls Fill. Fill adds the dimming after the seed panel but ahead of the way, the hand and the
 * speaker, so that these come over it.
 */
namespace Corvane.Gallery;

/// <summary>The first lesson: what to touch is bright, the hand shows how, and a neighbour says why.</summary>
public sealed class TutorialPage : StoryPage
{
    TutorialPage() : base(7.75f, 5.5f, 8.6f,
        ("wheatField3", 2, 6, 0, ""), ("cornField2", 4, 6, 0, ""), ("wheatField3", 6, 6, 0, ""), ("field", 2, 8, 0, ""), ("field", 4, 8, 0, ""), ("field", 6, 8, 0, ""), ("cow", 6.6f, 3.2f, 0, ""), ("cow", 8.2f, 3.2f, 0, ""))
    {
    }

    [Template("Gallery/Screens: Story/Tutorial")]
    public static Task<TutorialPage> Build() => Open(new TutorialPage(), "ted");

    protected override void Fill()
    {
        var panel = new BottomPanel("Fields");
        Put(panel, Anchor.BottomLeft, 176, 22, 560, 246);
        string[] seeds = ["wheat", "corn", "carrot"];
        for (int i = 0; i < seeds.Length; i++)
            Put(panel.Content, new ItemTile(seeds[i], 150, 168) { Time = i == 0 ? "2m" : i == 1 ? "5m" : "", Count = i == 0 ? "6" : i == 1 ? "3" : "", Lock = i == 2 ? "Level 4" : "", IsChosen = i == 0 }, Anchor.TopLeft, 26 + i * 166, -28);

        // The corners go round the block in order. Three fields, two cells wide each and centred
        // at x 2, 4 and 6, reach from 1 to 7.
        IReadOnlyList<Vector2> fields = [Seen(1, 7), Seen(7, 7), Seen(7, 9), Seen(1, 9)];
        // The middle of the wheat tile's upper edge, at (291, 840). The 22 and 246 repeat the
        // panel's offset and height, so both places change together. The outline below leaves 9
        // around the tile of 150 by 168.
        var tile = new Vector2(216 + 75, 1080 - 22 - 246 + 42 - 14);
        IReadOnlyList<Vector2> seed = [tile + new Vector2(-84, -9), tile + new Vector2(84, -9), tile + new Vector2(84, 177), tile + new Vector2(-84, 177)];
        Put(Shape(new SpotlightShape(Palette.Dim.Fade(.62f), [fields, seed])), Anchor.Fill);

        AddWay(Seen(1.7f, 8), Seen(6.2f, 8));
        Put(Screen, Icons.Image("arrow", 138).Around(tile.X - 164, tile.Y + 84)).Object.Angles = new(0, 0, 90);
        AddSpeaker();
    }

    /// <summary>Over all fields in one go.</summary>
    void AddWay(Vector2 first, Vector2 last)
    {
        const int count = 13;
        for (int i = 0; i < count; i++)
        {
            // The steps run from 0 to 12/13, so no dot lands on the last point, where the wheat
            // and the hand go. Without the cast the integer division would give 0 each time.
            var at = Vector2.Lerp(first, last, i / (float)count);
            float size = 12 + i * .8f;
            Screen.Add(Shape(new PlateShape(Palette.White, size / 2) { HasShadow = true }).Around(at.X, at.Y, size, size));
        }
        Screen.Add(Icons.Image("wheat", 138).Around(last.X - 6, last.Y - 40));
        Put(Screen, Icons.Image("handUp", 156).Around(last.X + 58, last.Y + 74)).Object.Angles = new(0, 0, 24);
    }

    void AddSpeaker()
    {
        Screen.Add(Person("ted", 1060).OnFoot(1598, 1316));
        var line = Put(Bubble.Line("Ted", "Take the wheat and pull it over the soil. One sweep, three fields!", 450), Anchor.BottomRight, -626, 236);
        (line.TailFrom, line.TailLength) = (new(1, .62f), 52);
    }
}
