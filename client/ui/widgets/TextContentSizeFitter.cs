namespace Corvane.Gui;

/// <summary>Makes a text that breaks into lines as narrow as the widest of them, so that the bubble around it fits closely.</summary>
public sealed class TextContentSizeFitter : UIComponent
{
    readonly Label _text;
    readonly float _maxWidth;

    /// <param name="text">Whose width it sets, also when it changes.</param>
    /// <param name="maxWidth">Where lines break.</param>
    public TextContentSizeFitter(Label text, float maxWidth)
    {
        (_text, _maxWidth) = (text, maxWidth);
        text.Wraps = true;
        text.Rebuilt += UpdateLayout;
        text.Object.Add(this);
    }

    /// <summary>With a hair to spare, so that rounding breaks no line.</summary>
    public void UpdateLayout() => _text.Rect.PreferredWidth = _text.Measure(_maxWidth).X + 1;

    protected override void OnEnable() => UpdateLayout();
}
