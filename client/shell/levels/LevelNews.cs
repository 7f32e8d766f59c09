namespace Corvane.Gui.Shell;

/// <summary>Registers what a feature unlocks at each level. The level-up screen shows it.</summary>
/// <param name="Find">Returns what is new at a level, as cards for the screen. Away from the farm and the town, the town's buildings are missing.</param>
public sealed record LevelNews(Func<int, IEnumerable<UnlockedView.Data>> Find) : IFeaturePart;
