namespace Corvane.Gui;

public sealed class NameInputField(LString? hint = null) : UIInputField(hint);
