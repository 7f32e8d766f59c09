/*
 * Builds a static popup whose three cards each join a sentence, a number and a picture made of
 * icons and drawn pieces. The constructor creates all of it through Step, so Setup has nothing
 * left to load or fill in.
 */
namespace Corvane.Gui.Games;

/// <summary>Explains the rules of the digging event in three steps.</summary>
public sealed class GoldDiggerTipScreen : PopupScreen, IScreenSetup
{
    /// <summary>
    /// The words get what the picture leaves of a card: 258 - 164 - 12 (bottom margin) = 82 units.
    /// Three cards and two gaps of 18 take 810 units below the top margin of 70.
    /// </summary>
    const float StepHeight = 258, PictureHeight = 164;

    static readonly Lkey Header = "How to dig",
        Dig = "Click the grass. Each place costs a shovel and hides something.",
        Keys = "Three keys lift out what lies below. Everything else is yours at once.",
        Shovels = "Free shovels come every three hours. My stall has more.";

    public GoldDiggerTipScreen() : base(Header, 640, 942) =>
        Content.Add(new Column
        {
            Gap = 18,
            Stretches = true,
            Children = [Step(1, Dig, DugField()), Step(2, Keys, KeysForAFind()), Step(3, Shovels, FreeShovels())]
        }.In(Anchor.Fill, new(28, 70, 28, 0)));

    public Task Setup() => Task.CompletedTask;

    /// <summary>
    /// The words' top margin equals PictureHeight, so they begin where the picture ends.
    /// </summary>
    static Panel Step(int number, Lkey words, UIComponent picture) => new Panel
    {
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 30, 7), TakesPointers = false }],
        Children =
        [
            picture.Sized(height: PictureHeight).In(Anchor.FillTop),
            Lettering.Sentence("", 30).Localized(words).Centred().In(Anchor.Fill, new(20, PictureHeight, 20, 12)),
            new Badge($"{number}", Tone.Sky, 28).On(Anchor.TopLeft, 6, 20)
        ]
    }.Sized(height: StepHeight);

    /// <summary>Two places with grass. Between them, a shovel has uncovered a key.</summary>
    static Panel DugField() => new()
    {
        Children =
        [
            new PieceShape(PieceShape.Material.Earth, "####", 80) { Gap = -4 }.Drawn().On(Anchor.Center, y: -8),
            new PieceShape(PieceShape.Material.Grass, "#..#", 80).Drawn().On(Anchor.Center, y: -8),
            Icons.Image("rustyKey", 92).On(Anchor.Center, -40, -6),
            Icons.Image("shovel", 130).On(Anchor.Center, 66, 26)
        ]
    };

    /// <summary>
    /// The content is 224 + 50 + 176 units plus two gaps of 12, so 474 wide.
    /// </summary>
    static Row KeysForAFind() => new()
    {
        Gap = 12,
        Align = new(.5f),
        Children =
        [
            Overlapping("rustyKey", 92, -26),
            new Glyph("next", 50) { Color = Palette.Mocha },
            Icons.Image("buriedWhale", 176)
        ]
    };

    static Row FreeShovels() => new() { Gap = 12, Align = new(.5f), Children = [Icons.Image("time", 124), Overlapping("shovel", 130, -68)] };

    /// <summary>
    /// A negative gap makes the icons overlap: with size 92 and gap -26, each starts 66 units after
    /// the previous one, and three span 224.
    /// </summary>
    static Row Overlapping(string icon, float size, float gap) =>
        new() { Gap = gap, Children = [Icons.Image(icon, size), Icons.Image(icon, size), Icons.Image(icon, size)] };
}
