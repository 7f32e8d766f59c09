namespace Corvane.Gui.Shell;

/// <summary>Shows what some chests hold in place of the usual screen.</summary>
/// <param name="TryShow">Gets the rewards. Gives the task of its screen, which ends with it, or null for all other chests.</param>
public sealed record ChestShow(Func<IReadOnlyList<ItemStack>, Task?> TryShow) : IFeaturePart;
