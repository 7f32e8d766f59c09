/*
 * Lays out the decorative shapes of the UI kit in titled groups, from information pills to
 * personal things. Create is the template's entry point: it loads the models that two of the
 * shapes name, and only then runs the private constructor, which fills the page. Shapes are no
 * components themselves, so Show wraps each one in a panel with a fixed size that can stand in a
 * line.
 */
namespace Corvane.Gallery;

/// <summary>Shows shapes that decorate only certain screens, such as a shelf, a newspaper or a lantern.</summary>
public sealed class PropsPage : Page
{
    /// <summary>
    /// Private, so that other classes can't build the page without going through Create, which
    /// loads the models first.
    /// </summary>
    PropsPage()
    {
        var crates = new[] { new Crate("cheese"), new Crate("plank"), new Crate("wool") };
        crates[0].ShowNeed(14, 9);
        crates[1].ShowAmount(4);
        crates[2].Close();
        Add("Information", Line(
            new Pill(44, new TimeLabel("2d 4h", Palette.Cocoa, 26)),
            new Amount("money", "386", 36),
            new Award("brick", "3"),
            new Award("glass", isReached: true),
            crates[0], crates[1], crates[2]));
        // The empty panel only takes up 10 units of width in front of the bubble.
        Add("Speech", Line(new Panel { Rect = { PreferredWidth = 10 } }, Bubble.Speech("Where to, Mayor?")));
        Add("Wood", Line(
            Show(new PierShape(70), 420, 160),
            Show(new ShelfShape([90, 190]), 260, 230),
            Show(new BoxShape(2, 112)),
            Show(new BedShape(112)),
            Show(new HookShape()),
            Show(new ArrowBoardShape(80), 260, 80),
            Show(new TruckShape(false), 170, 270)));
        Add("Paper", Line(
            Show(new BlueprintShape("songClock", .5f), 220, 250),
            Show(new NewspaperShape(), 260, 200),
            Show(new LinesShape(Palette.Crust), 120, 100),
            Show(new RiverMapShape(.5f), 620, 220),
            Show(new BookmarkShape(Tone.Sky), 110, 180)));
        Add("Cloth", Line(
            Show(new BandShape(Tone.Berry), 320, 50),
            Show(new BannerShape(Tone.Honey), 320, 80),
            Show(new BasketShape(Tone.Berry.Face), 360, 130),
            Show(new BlanketShape(Tone.Berry.Face), 260, 180),
            Show(new BuntingShape(7), 380, 50)));
        Add("Light", Line(
            Show(new LampShape(Tone.Honey, IsLit: true), 110, 300),
            Show(new PaperLanternShape(Tone.Berry.Face, IsLit: true), 130, 140),
            Show(new GarlandShape(.6f), 300, 26),
            Show(new DuskShape(), 440, 300),
            Show(new SkyShape(), 440, 300)));
        // This group passes two lines instead of one, because its shapes are spread over two rows.
        Add("Others",
            Line(
                Show(new PieceShape(PieceShape.Material.Metal, "##/#.", 90)),
                Show(new PieceShape(PieceShape.Material.Grass, "##/.#", 90)),
                Show(new SoapShape(50)),
                Show(new RingShape(Tone.Sky, .7f, 50)),
                Show(new RopeShape(), 14, 150),
                Show(new ThoughtShape()),
                Show(new DomeShape(), 180, 170)),
            Line(
                Show(new StreamShape(), 420, 130),
                Show(new StoneBeamShape(), 360, 90),
                Show(new HollowShape("glassWhale"), 180, 150),
                Show(new TrailShape([new(0, 100), new(180, 20)], .5f), 180, 120)));
        Add("Personal things", Line(
            Show(new OpenBookShape(Tone.Sky, 36), 420, 250),
            Show(new StampShape(Color.Hex(0xCFE6A8)), 156, 196),
            Show(new WashingLineShape(5), 460, 30),
            new Panel { Rect = { PreferredWidth = 40 } },
            Show(new BackpackShape(Tone.Berry), 320, 240)));
    }

    [Template("Gallery/UI kit/Props")]
    static async Task<PropsPage> Create()
    {
        // Both models load in parallel and must be there before the constructor runs, since
        // BlueprintShape and HollowShape get only their names and the constructor can't wait.
        await Task.WhenAll(App.Assets.LoadAsync<Model>("songClock"), App.Assets.LoadAsync<Model>("glassWhale"));
        return new();
    }

    /// <summary>Shows a shape.</summary>
    /// <param name="width">The width, or 0 for the shape's own size.</param>
    /// <param name="height">The height. Ignored if the width is 0.</param>
    static Panel Show(DrawnShape shape, float width = 0, float height = 0)
    {
        // The width alone decides. PierShape with 420 and 160 gets exactly that, and BoxShape
        // without numbers gets its own size. A width without a height would give a height of 0.
        var size = width > 0 ? new(width, height) : shape.Size;
        // The size is repeated as the preferred size, so that a layout that asks for preferred
        // sizes reserves the same space.
        return new()
        {
            With = [new ShapeImage { Shape = shape, TakesPointers = false }],
            Rect = { Size = size, PreferredWidth = size.X, PreferredHeight = size.Y }
        };
    }
}
