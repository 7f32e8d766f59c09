namespace Engine;

/// <summary>Implemented by classes that receive typed text and keys before the game does, such as <see cref="InputField"/>.</summary>
internal interface ITextTarget
{
    void OnText(string text);

    /// <summary>Called while an input method composes text, with the unfinished text and the position of its cursor. The text is empty at the end.</summary>
    void OnComposing(string text, int cursor);

    /// <summary>Handles a pressed key. Returns false to leave the key to the game.</summary>
    bool OnKey(Key key, bool shift, bool control);

    /// <summary>The area beside which the input method opens its window, in pixels from the bottom left.</summary>
    RectF ComposingArea { get; }
}
