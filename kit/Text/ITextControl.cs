namespace Corvane.Kit;

/// <summary>A component that shows a text and adapts its layout to it.</summary>
public interface ITextControl
{
    string Text { get; set; }

    /// <summary>The label that shows the text. Change its look here, but set the text itself through <see cref="Text"/>.</summary>
    Label Label { get; }
}
