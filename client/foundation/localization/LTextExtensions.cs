namespace Corvane;

/// <summary>Adds localized texts to labels while a screen is constructed: <c>Children = [Lettering.Plain("", 26).Localized(YouGet)]</c>.</summary>
public static class LTextExtensions
{
    /// <summary>Shows a text on the label, and updates it when the language changes. Further calls replace the text.</summary>
    public static Label Localized(this Label label, LString? text)
    {
        SetText(label.Object.Get<LText>() ?? new LText(label), text);
        return label;
    }

    /// <summary>Shows a text on a control that contains a label, such as a button. Otherwise works like the method for labels.</summary>
    public static T Localized<T>(this T control, LString? text) where T : Component, ITextControl
    {
        SetText(control.Object.Get<LText>() ?? new LText(control), text);
        return control;
    }

    public static Popup Titled(this Popup popup, LString title)
    {
        popup.Board.Localized(title);
        return popup;
    }

    /// <summary>Creates a speech bubble for a character who is shown to its left.</summary>
    /// <inheritdoc cref="Bubble.Speech(string, float, float)"/>
    public static Bubble ToSpeech(this LString words, float maxWidth, float size)
    {
        var bubble = Bubble.Speech(words.ToString(), maxWidth, size);
        bubble.Object.GetBelow<Label>()!.Localized(words);
        return bubble;
    }

    /// <param name="shown">The component that keeps the text of the label up to date. It is on the same object, to which its constructor has added it.</param>
    static void SetText(LText shown, LString? text)
    {
        // Optional texts of the content have an empty key if they are left out.
        shown.text = text is null or Lkey { EmptyKey: true } ? LString.Empty : text;
        // Sets the text immediately, so that the label can be measured before it is visible.
        if (!shown.IsRunning)
            shown.LstringChange();
    }
}
