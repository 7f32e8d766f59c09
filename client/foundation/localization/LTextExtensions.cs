using Corvane.Kit;

namespace Corvane;

/// <summary>Texts of the game where a screen is written as the tree that it shows: <c>Children = [Lettering.Plain("", 26).Localized(YouGet)]</c>.</summary>
public static class LTextExtensions
{
    /// <summary>Keeps the text on the label in the player's language. Called again, it changes the text.</summary>
    public static Label Localized(this Label label, LString? text)
    {
        Show(label.Object.Get<LText>() ?? new LText(label), text);
        return label;
    }

    /// <inheritdoc cref="Localized(Label, LString)"/>
    public static T Localized<T>(this T control, LString? text) where T : Component, ITextControl
    {
        Show(control.Object.Get<LText>() ?? new LText(control), text);
        return control;
    }

    /// <summary>What somebody says who is seen at its left.</summary>
    /// <inheritdoc cref="Bubble.Speech"/>
    public static Bubble ToSpeech(this LString words, float maxWidth, float size)
    {
        var bubble = Bubble.Speech(words.ToString(), maxWidth, size);
        bubble.Object.GetBelow<Label>()!.Localized(words);
        return bubble;
    }

    static void Show(LText view, LString? text)
    {
        // Texts of the content that may be left out have no key then.
        view.text = text is null or Lkey { EmptyKey: true } ? LString.Empty : text;
        // So that it can be measured before it is seen.
        if (!view.IsRunning)
            view.LstringChange();
    }
}
