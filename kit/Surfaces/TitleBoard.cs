namespace Corvane.Kit;

/// <summary>A wooden board with a title. It grows with its text.</summary>
public sealed class TitleBoard : UIComponent, ITextControl
{
    /// <summary>The height of the board and of the icon, relative to the size of the letters.</summary>
    const float BoardHeight = 1.78f, IconHeight = 1.9f;

    readonly Label _text;
    readonly float _size;

    public TitleBoard(string title, float size = 48, float minWidth = 300, string? icon = null)
    {
        _size = size;
        float height = size * BoardHeight;
        _text = Lettering.Outlined(title, size, Palette.Sign.Ink, Color.Hex(0xFFF3D6), .17f);
        With =
        [
            new KeptClear(),
            new ShapeImage { Shape = new TitleBoardShape(height) },
            new Row { Align = new(.5f), Gap = size * .2f, Padding = new(48, 0, 48, 9), FitsWidth = true },
        ];
        Rect.MinWidth = minWidth;
        Rect.Size = new(minWidth, height);
        Children = icon == null ? [_text] : [Icons.Inline(icon, size * IconHeight), _text];
    }

    /// <summary>The maximum width of the text in UI units. A longer text gets smaller letters.</summary>
    public float LongestText
    {
        get;
        set
        {
            field = value;
            // This fits the text again.
            Text = Text;
        }
    } = float.PositiveInfinity;

    public string Text
    {
        get => _text.Text;
        set
        {
            _text.Text = value;
            _text.FontSize = Lettering.Fitting(value, _size, LongestText);
        }
    }

    public Label Label => _text;
}
