namespace Corvane.Gui;

/// <summary>A list of item stacks. The layout group of its container decides whether it is a row or a column.</summary>
public sealed class ItemStackList(Func<ItemStackView>? view = null) : SimpleList<ItemStackView, ItemStack>(view ?? (() => new ItemStackView()));
