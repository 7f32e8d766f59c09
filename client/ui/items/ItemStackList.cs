namespace Corvane.Gui;

/// <summary>Several stacks in a row or column, as its container says.</summary>
public sealed class ItemStackList(Func<ItemStackView>? view = null) : SimpleList<ItemStackView, ItemStack>(view ?? (() => new ItemStackView()));
