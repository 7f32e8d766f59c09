namespace Corvane.Gui;

/// <summary>Makes a text with several lines as narrow as its longest line, so that a bubble fits closely around it.</summary>
public sealed class TextContentSizeFitter : UIComponent
{
    readonly Label _text;
    readonly float _maxWidth;

    public TextContentSizeFitter(Label text, float maxWidth)
    {
        (_text, _maxWidth) = (text, maxWidth);
        text.Wraps = true;
        text.Object.Add(this);
    }

    public void UpdateLayout() => _text.MaxWidth = _maxWidth;

    protected override void OnEnable() => UpdateLayout();
}
