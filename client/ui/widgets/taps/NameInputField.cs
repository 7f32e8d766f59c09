namespace Corvane.Gui;

/// <summary>An input field for names.</summary>
public sealed class NameInputField(LString? hint = null) : UIInputField(hint);
