namespace Corvane.Gui;

/// <summary>Makes a text with several lines as narrow as its longest line, so that a bubble fits closely around it.</summary>
/// <remarks>Adds itself to the label, which does the rest: with a maximum width, it asks the layout only for the width of its longest line.</remarks>
public sealed class TextContentSizeFitter : UIComponent
{
    readonly Label _text;
    readonly float _maxWidth;

    public TextContentSizeFitter(Label text, float maxWidth)
    {
        _text = text;
        _maxWidth = maxWidth;
        text.Wraps = true;
        text.Object.Add(this);
    }

    /// <summary>Sets the maximum width again, in case other code has changed it. Also called whenever the label appears.</summary>
    public void UpdateLayout() => _text.MaxWidth = _maxWidth;

    protected override void OnEnable() => UpdateLayout();
}
