namespace Corvane.Kit;

/// <summary>A component that shows a text and adapts its layout to it.</summary>
public interface ITextControl
{
    string Text { get; set; }

    /// <summary>The label that shows the text. Use it to change the label's look, but set the text through <see cref="Text"/>.</summary>
    Label Label { get; }
}
