namespace Corvane.Kit;

/// <summary>Something of the kit that arranges itself around a text of its own.</summary>
public interface ITextControl
{
    string Text { get; set; }

    /// <summary>Bears the text. Set its looks, but not what it says.</summary>
    Label Label { get; }
}
