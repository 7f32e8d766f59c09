using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>Explains the rules of the digging event in three steps.</summary>
public sealed class GoldDiggerTipScreen : UIScreen, IScreenSetup
{
    const float Width = 640, Height = 942, Row = Width - 84;

    static readonly Lkey Header = "How to dig",
        Dig = "Click the grass. Each place costs a shovel and hides something.",
        Keys = "Three keys lift out what lies below. Everything else is yours at once.",
        Shovels = "Free shovels come every three hours. My stall has more.";

    public GoldDiggerTipScreen()
    {
        const float middle = Row / 2;
        var popup = new Popup("", Width, Height) { Closing = Close };
        popup.Board.Localized(Header);
        AddRow(popup.Content, 0, Dig,
            new ShapeImage { Shape = PieceShape.Of(PieceShape.Material.Earth, "####", 80) with { Gap = -4 } }.Around(middle, 90, 320, 80),
            new ShapeImage { Shape = PieceShape.Of(PieceShape.Material.Grass, "#..#", 80) }.Around(middle, 90, 320, 80),
            Icons.Image("rustyKey", 92).Around(middle - 40, 88), Icons.Image("shovel", 130).Around(middle + 66, 56));
        AddRow(popup.Content, 1, Keys,
            Icons.Image("rustyKey", 92).Around(92, 82), Icons.Image("rustyKey", 92).Around(158, 82), Icons.Image("rustyKey", 92).Around(224, 82),
            new Glyph("next", 50) { Color = Palette.Mocha }.Around(308, 80, 50, 50), Icons.Image("buriedWhale", 176).Around(430, 74));
        AddRow(popup.Content, 2, Shovels,
            Icons.Image("time", 124).Around(middle - 130, 84),
            Icons.Image("shovel", 130).Around(middle + 10, 84),
            Icons.Image("shovel", 130).Around(middle + 72, 84),
            Icons.Image("shovel", 130).Around(middle + 134, 84));
        Children = [popup];
    }

    public Task Setup() => Task.CompletedTask;

    static void AddRow(Panel paper, int step, Lkey words, params ReadOnlySpan<UIComponent> picture)
    {
        float top = 70 + step * 276;
        var row = new Panel { With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 30, 7), TakesPointers = false }] };
        row.Add(Lettering.Sentence("", 30).Localized(words).Centred().At(20, 162, Row - 40, 84));
        row.Add(picture);
        paper.Add(row.At(28, top, Row, 258), new Badge($"{step + 1}", Tone.Sky, 28).Around(34, top + 20));
    }
}
