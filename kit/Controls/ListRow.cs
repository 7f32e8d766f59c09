namespace Corvane.Kit;

/// <summary>A row of a list: a picture, a title with another component below it, and a button on the right.</summary>
public sealed class ListRow : UIComponent
{
    public ListRow(string icon, string title, UIComponent below, BlockButton action)
    {
        action.FontSize = 30;
        action.Rect.Size = new(MathF.Max(150, 56 + Lettering.Plain(action.Text, 30).Measure().X), 74);
        Rect.Size = new(620, 114);
        With =
        [
            new ShapeImage { Shape = new BlockShape(Palette.Card, 24, 7) },
            new Row { Padding = new(20, 0, 18, 7), Gap = 16, Align = new(0, .5f) },
        ];
        Children =
        [
            Icons.Inline(icon, 96),
            new Panel { With = [new Column { Gap = 2, Align = new(0, .5f) }], Rect = { Grow = 1 }, Children = [Lettering.Plain(title, 30), below] },
            action,
        ];
    }
}
