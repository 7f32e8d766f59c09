namespace Engine;

/// <summary>The text of an input field, with its caret, its selection and the unfinished text of an input method.</summary>
internal sealed class TextEditor
{
    public string Text { get; private set; } = "";

    public int Caret { get; private set; }

    /// <summary>The character index at which the selection began. <see cref="Caret"/> is its other end.</summary>
    public int Anchor { get; private set; }

    /// <summary>The text that an input method is composing at the caret. It isn't part of <see cref="Text"/> yet.</summary>
    public string Composing { get; private set; } = "";

    /// <summary>The position of the input method's own caret in <see cref="Composing"/>.</summary>
    public int ComposingCaret { get; private set; }

    public int MaxLength { get; set; } = int.MaxValue;
    public Func<string, int, char, char?>? Filter { get; set; }

    public int SelectionStart => Math.Min(Caret, Anchor);
    public int SelectionEnd => Math.Max(Caret, Anchor);
    public string Selected => Text[SelectionStart..SelectionEnd];

    /// <summary>The text that the field displays, including the text that is being composed.</summary>
    public string Shown => Composing.Length == 0 ? Text : Text.Insert(Caret, Composing);

    /// <summary>The caret's position in <see cref="Shown"/>.</summary>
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

    /// <summary>Replaces the selection with text, as far as <see cref="Filter"/> and <see cref="MaxLength"/> allow.</summary>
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
        // If only the first half of a surrogate pair fitted, it is removed, because it would be displayed as a box.
        if (Caret > 0 && char.IsHighSurrogate(Text[Caret - 1]) && (Caret == Text.Length || !char.IsLowSurrogate(Text[Caret])))
            Delete(-1);
    }

    public void Compose(string text, int caret)
    {
        if (Composing.Length == 0 && text.Length > 0)
            DeleteSelection();
        (Composing, ComposingCaret) = (text, caret);
    }

    /// <summary>Removes the selection. If nothing is selected, removes the character or word before (-1) or after (1) the caret.</summary>
    public void Delete(int direction, bool word = false)
    {
        if (Caret == Anchor)
            Select(Caret, Next(direction, word));
        DeleteSelection();
    }

    public void Move(int direction, bool word, bool select)
    {
        // If text is selected, an arrow key without Shift moves the caret to the edge of the selection.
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

    /// <summary>Returns the index one character before or after <paramref name="from"/>. A letter and its accents are one character.</summary>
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
