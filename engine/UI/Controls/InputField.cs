/*
 * Turns pointer, key and text events into calls on a TextEditor, which holds text, caret and
 * selection, and displays the outcome in a Label. Being selected gives the field focus and makes
 * it the text target of App.Input. Handlers that change the editor go on to Show, which copies the
 * text to the label, restarts the blinking and scrolls the caret into view. The Caret graphic
 * reads the field's state while building its mesh, so it must be marked dirty after a change.
 */
namespace Engine;

/// <summary>A field into which the player types text. Works with the system's input methods, for example for Chinese.</summary>
public sealed class InputField : Control, ISelectable, ITextTarget, IPointerDrag, IMask, IUpdate
{
    /// <summary>
    /// Half a blink cycle, in the unit of Clock.Now.
    /// </summary>
    const double BlinkTime = .53;

    readonly Caret _caret;
    /// <summary>
    /// Show moves this to the current time, so the caret is visible right after each input.
    /// </summary>
    double _blinksSince;

    public InputField() => _caret = new Caret(this) { TakesPointers = false };

    public Label? Label
    {
        get;
        set
        {
            field = value;
            if (value == null)
                return;
            // If players type tags, they must see them as plain text.
            value.HasTags = false;
            _caret.Color = value.Color;
            // The caret draws at positions from Label.CaretAt, so it fills the label and moves
            // along when the label is shifted.
            _caret.Rect.Anchor = Anchor.Fill;
            _caret.Rect.Margins = 0;
            value.Object.AddChild(_caret);
            Show();
        }
    }

    /// <summary>A label that is only visible while the field is empty.</summary>
    public Label? Hint
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    public string Text
    {
        get => Editor.Text;
        set
        {
            // Assigning the current text doesn't raise Changed, which also ends the recursion when
            // a handler writes the same text back.
            if (value == Editor.Text)
                return;
            Editor.Set(value);
            Show();
            Changed?.Invoke(value);
        }
    }

    public int MaxLength { get => Editor.MaxLength; set => Editor.MaxLength = value; }
    public bool Multiline { get; set; }

    /// <summary>Called with the text, the caret's index and a new character. Returns the character to insert, or null to reject it.</summary>
    public Func<string, int, char, char?>? Filter { get => Editor.Filter; set => Editor.Filter = value; }

    public Action<string>? Changed { get; set; }

    /// <summary>Called with the text when the player presses Enter. Never called if the field is <see cref="Multiline"/>.</summary>
    public Action<string>? Submitted { get; set; }

    public Action<bool>? FocusChanged { get; set; }
    public bool IsFocused { get; private set; }

    public void Focus()
    {
        // IsFocused isn't set here; it changes only in OnSelected.
        if (CanUse)
            App.Pointers.Selected = Object;
    }

    /// <summary>Selects the whole text, so that the next typed character replaces it.</summary>
    public void SelectAll()
    {
        Editor.Select(0, Editor.Text.Length);
        Show();
    }

    internal TextEditor Editor { get; } = new();

    internal bool CaretIsOn { get; private set; }

    /// <summary>
    /// The mask is the field's rectangle even if the object has a graphic, so a label shifted by
    /// KeepCaretInView is cut off at the edges.
    /// </summary>
    bool IMask.HasShape => false;
    float IMask.Softness => 0;

    void ISelectable.OnSelected(bool selected)
    {
        // A field that can't be used treats being selected as being deselected.
        selected &= CanUse;
        if (IsFocused == selected)
            return;
        IsFocused = selected;
        Editor.Compose("", 0);
        Show();
        // On losing focus, the target is cleared only if it is still this field. If another field
        // has already taken it, that one stays.
        App.Input.TextTarget = selected ? this : App.Input.TextTarget == this ? null : App.Input.TextTarget;
        FocusChanged?.Invoke(selected);
    }

    void IUpdate.Update()
    {
        if (!IsFocused)
            return;
        // For example, .7 after the last restart the caret is off; at 1.2 it is on again, because
        // 1.2 % 1.06 = .14.
        bool isOn = (App.Clock.Now - _blinksSince) % (2 * BlinkTime) < BlinkTime;
        if (isOn == CaretIsOn)
            return;
        CaretIsOn = isOn;
        _caret.MarkDirty(Dirty.Mesh);
    }

    void ITextTarget.OnText(string text) => Edit(() => Editor.Insert(text));

    void ITextTarget.OnComposing(string text, int cursor)
    {
        Editor.Compose(text, cursor);
        Show();
    }

    bool ITextTarget.OnKey(Key key, bool shift, bool control)
    {
        bool isUsed = false;
        Edit(() => isUsed = Press(key, shift, control));
        return isUsed;
    }

    RectF ITextTarget.ComposingArea => RectF.FromCorners(Rect.ScreenAt(0, 0), Rect.ScreenAt(1, 1));

    void IPointerDrag.OnPointerDrag(PointerEvent e)
    {
        // The press has already placed the caret without selecting, so dragging extends the
        // selection from there.
        if (Label != null && Label.Rect.FromScreen(e.Position, out var point))
            MoveCaret(Label.CharacterAt(point), select: true);
    }

    private protected override void OnPressed(PointerEvent e)
    {
        if (Label == null || !Label.Rect.FromScreen(e.Position, out var point))
            return;
        if (e.ClickCount == 2)
            SelectAll();
        else
            MoveCaret(Label.CharacterAt(point), select: false);
    }

    void Edit(Action change)
    {
        // Comparing the text keeps keys that only move the caret from raising Changed. Handlers
        // run after Show, when the label is up to date.
        string before = Editor.Text;
        change();
        Show();
        if (Editor.Text != before)
            Changed?.Invoke(Editor.Text);
    }

    /// <summary>Handles a key. Returns false if the field has no use for the key.</summary>
    bool Press(Key key, bool select, bool command)
    {
        switch (key)
        {
            case Key.Left or Key.Right:
                Editor.Move(key == Key.Left ? -1 : 1, command, select);
                return true;
            // Without Multiline or a label, Up and Down reach the cases below and act like Home
            // and End.
            case Key.Up or Key.Down when Multiline && Label != null:
                var line = new Vector2(0, Label.FontSize * Label.LineSpacing * (key == Key.Up ? 1 : -1));
                Editor.MoveTo(Label.CharacterAt(Label.CaretAt(Editor.Caret) + line), select);
                return true;
            case Key.Home or Key.Up:
                Editor.MoveTo(0, select);
                return true;
            case Key.End or Key.Down:
                Editor.MoveTo(Editor.Text.Length, select);
                return true;
            case Key.Backspace or Key.Delete:
                Editor.Delete(key == Key.Backspace ? -1 : 1, command);
                return true;
            case Key.Enter when Multiline:
                Editor.Insert("\n");
                return true;
            case Key.Enter:
                // While text is being composed, Enter only confirms that text.
                if (Editor.Composing.Length == 0)
                    Submitted?.Invoke(Editor.Text);
                return true;
            case Key.Escape:
                App.Pointers.Selected = null;
                return true;
            case Key.A when command:
                Editor.Select(0, Editor.Text.Length);
                return true;
            case Key.C or Key.X when command:
                Copy(cut: key == Key.X);
                return true;
            case Key.V when command:
                Paste(App.Platform.Clipboard);
                return true;
            default:
                // These keys count as used although nothing happens here, because typed characters
                // arrive separately through OnText.
                return key is Key.Space or >= Key.A and <= Key.Backquote;
        }
    }

    void Copy(bool cut)
    {
        // Without a selection, copying must not overwrite the clipboard, and cutting must not call
        // Delete(-1), which is what Backspace does.
        if (Editor.SelectionStart == Editor.SelectionEnd)
            return;
        App.Platform.Clipboard = Editor.Selected;
        if (cut)
            Editor.Delete(-1);
    }

    /// <summary>
    /// "a\r\nb" becomes "a\nb" in a multiline field and "a b" in a single-line one.
    /// </summary>
    void Paste(string text) => Editor.Insert(Multiline ? text.Replace("\r", "") : text.ReplaceLineEndings(" "));

    void MoveCaret(int caret, bool select)
    {
        Editor.MoveTo(caret, select);
        Show();
    }

    void Show()
    {
        // Properties can be set before an app host exists, so the time falls back to 0.
        _blinksSince = AppHost.CurrentOrNone?.Clock.Now ?? 0;
        CaretIsOn = IsFocused;
        // Shown includes text that is still being composed, so the hint disappears before that
        // text is confirmed.
        if (Hint.Alive() is { } hint)
            hint.Object.Active = Editor.Shown.Length == 0;
        if (Label.Alive() is not { } label)
            return;
        label.Text = Editor.Shown;
        _caret.MarkDirty(Dirty.Mesh);
        if (!IsFocused || Multiline)
        {
            label.Rect.Shift = default;
            return;
        }
        KeepCaretInView(label);
    }

    /// <summary>Shifts a text that is longer than the field, so that the caret stays visible.</summary>
    void KeepCaretInView(Label label)
    {
        // The label's text has just changed, and CaretAt must measure the new layout.
        label.Rect.LayoutNow();
        const float Margin = 6;
        var view = Rect.Local;
        float caret = label.CaretAt(Editor.ShownCaret).X + label.Object.Position.X;
        float shift = label.Rect.Shift.X;
        // With a right edge of 200 and the caret at 230, a shift of 0 becomes -36, which puts the
        // caret at 194.
        if (caret > view.Right - Margin)
            shift -= caret - (view.Right - Margin);
        else if (caret < view.X + Margin)
            shift = MathF.Min(0, shift + view.X + Margin - caret);
        label.Rect.Shift = new(shift, 0);
    }
}
