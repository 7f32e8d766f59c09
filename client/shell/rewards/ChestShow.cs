namespace Corvane.Gui.Shell;

/// <summary>Registers a screen that replaces <see cref="ChestScreen"/> for certain rewards of chests that open automatically.</summary>
/// <param name="TryShow">Shows the rewards of a chest. Returns a task that completes when the screen closes, or null to use <see cref="ChestScreen"/>.</param>
public sealed record ChestShow(Func<IReadOnlyList<ItemStack>, Task?> TryShow) : IFeaturePart;
