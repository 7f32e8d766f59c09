namespace Corvane;

/// <summary>Shows what people have written, in no language of the game.</summary>
public sealed class UserInputText(Label label) : LTextBase(label)
{
    public string text { get => label.Text; set => RawSetText(value); }
}
