namespace Corvane.Gui;

/// <summary>An input field for letters, digits, spaces and asterisks. It receives the keyboard focus when it appears.</summary>
public class UIInputField : UIComponent
{
    readonly TextField _field;

    public UIInputField(LString? hint = null, string? glyph = null, float fontSize = 28)
    {
        _field = new(hint?.ToString() ?? "", glyph, fontSize);
        _field.Field.Filter = (_, _, character) => PreValidate(character);
        _field.Field.FocusChanged += focused => onChangeFocus?.Invoke(focused);
        Rect.Size = _field.Rect.Size;
        Children = [_field.In(Anchor.Fill)];
    }

    public bool allowDigits { get; set; } = true;

    /// <summary>Whether the field appears with the caret in its text. Otherwise the whole text is selected, so that typing replaces it.</summary>
    public bool showCaretOnStart { get; set; }

    public bool activateOnShow { get; set; } = true;

    public Action<bool>? onChangeFocus { get; set; }

    public bool isFieldFocused => _field.Field.IsFocused;

    public string text { get => _field.Text; set => _field.Text = value; }

    public int characterLimit { get => _field.MaxLength; set => _field.MaxLength = value; }

    public Action<string>? onValueChanged { get => _field.Changed; set => _field.Changed = value; }

    public void Focus() => _field.Field.Focus();

    /// <summary>Returns the character to insert, or null to reject it.</summary>
    protected virtual char? PreValidate(char character)
    {
        bool isAllowed = char.IsLetter(character) || char.IsWhiteSpace(character) || character == '*' || allowDigits && char.IsDigit(character);
        return isAllowed ? character : null;
    }

    protected override void OnEnable()
    {
        if (activateOnShow)
            Activate().Forget();
    }

    async Task Activate()
    {
        // The field can't receive the focus yet, because its parts are enabled after the field itself.
        await Wait.NextFrame;
        if (IsDestroyed)
            return;
        Focus();
        if (!showCaretOnStart)
            _field.Field.SelectAll();
    }
}
