namespace Engine;

/// <summary>Whoever has the keyboard: set as <see cref="Input.TextTarget"/>, it gets typed text and keys before anyone else.</summary>
internal interface ITextTarget
{
    void OnText(string text);

    /// <summary>Text that an input method is still composing, with its own cursor; empty when it is done.</summary>
    void OnComposing(string text, int cursor);

    /// <summary>False leaves the key to the game.</summary>
    bool OnKey(Key key, bool shift, bool control);

    /// <summary>Where the input method puts its window, in pixels from the bottom left.</summary>
    RectF ComposingArea { get; }
}
