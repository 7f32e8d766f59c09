namespace Corvane.Gui;

/// <summary>The input field for names that the player chooses. So far, it works like its base class. Rules that only apply to names belong here.</summary>
public sealed class NameInputField(LString? hint = null) : UIInputField(hint);
