namespace Engine;

/// <summary>A text with a caret, a selection and, while an input method works, an unfinished piece.</summary>
internal sealed class TextEditor
{
    public string Text { get; private set; } = "";

    public int Caret { get; private set; }

    /// <summary>Where the selection began. The caret is its other end.</summary>
    public int Anchor { get; private set; }

    /// <summary>What the input method is composing, at the caret. Not part of the text yet.</summary>
    public string Composing { get; private set; } = "";

    /// <summary>Place of the input method's own caret within <see cref="Composing"/>.</summary>
    public int ComposingCaret { get; private set; }

    public int MaxLength { get; set; } = int.MaxValue;
    public Func<string, int, char, char?>? Filter { get; set; }

    public int SelectionStart => Math.Min(Caret, Anchor);
    public int SelectionEnd => Math.Max(Caret, Anchor);
    public string Selected => Text[SelectionStart..SelectionEnd];

    /// <summary>As it looks while something is being composed.</summary>
    public string Shown => Composing.Length == 0 ? Text : Text.Insert(Caret, Composing);

    /// <summary>The caret in <see cref="Shown"/>.</summary>
    public int ShownCaret => Caret + (Composing.Length == 0 ? 0 : Math.Clamp(ComposingCaret, 0, Composing.Length));

    public void Set(string text)
    {
        Text = text;
        Composing = "";
        Select(text.Length, text.Length);
    }

    public void Select(int anchor, int caret)
    {
        Anchor = Math.Clamp(anchor, 0, Text.Length);
        Caret = Math.Clamp(caret, 0, Text.Length);
    }

    /// <summary>Puts text in place of the selection, as far as the filter and the length allow.</summary>
    public void Insert(string text)
    {
        Composing = "";
        DeleteSelection();
        foreach (char character in text)
        {
            if (Text.Length >= MaxLength)
                break;
            char? accepted = Filter == null ? character : Filter(Text, Caret, character);
            if (accepted is not { } inserted)
                continue;
            Text = Text.Insert(Caret, inserted.ToString());
            Select(Caret + 1, Caret + 1);
        }
        // Half a character outside the basic plane would be shown as a box.
        if (Caret > 0 && char.IsHighSurrogate(Text[Caret - 1]) && (Caret == Text.Length || !char.IsLowSurrogate(Text[Caret])))
            Delete(-1);
    }

    public void Compose(string text, int caret)
    {
        if (Composing.Length == 0 && text.Length > 0)
            DeleteSelection();
        (Composing, ComposingCaret) = (text, caret);
    }

    /// <summary>Removes the selection or, without one, the character before (-1) or after (1) the caret.</summary>
    public void Delete(int direction, bool word = false)
    {
        if (Caret == Anchor)
            Select(Caret, Next(direction, word));
        DeleteSelection();
    }

    public void Move(int direction, bool word, bool select)
    {
        // Without shift, the first step out of a selection goes to its edge.
        int caret = !select && Caret != Anchor && !word ? direction < 0 ? SelectionStart : SelectionEnd : Next(direction, word);
        MoveTo(caret, select);
    }

    public void MoveTo(int caret, bool select) => Select(select ? Anchor : caret, caret);

    void DeleteSelection()
    {
        int start = SelectionStart;
        if (start == SelectionEnd)
            return;
        Text = Text.Remove(start, SelectionEnd - start);
        Select(start, start);
    }

    int Next(int direction, bool word)
    {
        int at = Caret;
        do
            at = Step(at, direction);
        while (word && at > 0 && at < Text.Length && !(char.IsWhiteSpace(Text[at - 1]) && !char.IsWhiteSpace(Text[at])));
        return at;
    }

    /// <summary>Over a whole character with its marks.</summary>
    int Step(int from, int direction)
    {
        if (direction > 0)
            return from >= Text.Length ? Text.Length : from + System.Globalization.StringInfo.GetNextTextElementLength(Text, from);
        int before = 0;
        for (int at = 0; at < from; at += System.Globalization.StringInfo.GetNextTextElementLength(Text, at))
            before = at;
        return before;
    }
}
