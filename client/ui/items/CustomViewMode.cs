namespace Corvane.Gui;

/// <summary>How an <see cref="ItemStackView"/> shows one kind of stacks, unlike the others.</summary>
/// <param name="fontSize">Null: as designed.</param>
/// <param name="fontColor">Null: as designed.</param>
public sealed record CustomViewMode(StackType stackType, ItemStackView.ViewMode mode, float? fontSize = null, Color? fontColor = null);
