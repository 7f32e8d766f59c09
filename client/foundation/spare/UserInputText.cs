namespace Corvane;

/// <summary>Shows a text that a player has written, which isn't localized.</summary>
public sealed class UserInputText(Label label) : LTextBase(label)
{
    public string text { get => label.Text; set => RawSetText(value); }
}
