namespace Corvane.Gui;

/// <summary>How an <see cref="ItemStackView"/> shows stacks of one type, if they should look different from all others.</summary>
/// <param name="fontSize">Null keeps the font size of the view.</param>
/// <param name="fontColor">Null keeps the text colour of the view.</param>
public sealed record CustomViewMode(StackType stackType, ItemStackView.ViewMode mode, float? fontSize = null, Color? fontColor = null);
