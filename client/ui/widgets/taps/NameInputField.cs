namespace Corvane.Gui;

/// <summary>Where players give names.</summary>
public sealed class NameInputField(LString? hint = null) : UIInputField(hint);
