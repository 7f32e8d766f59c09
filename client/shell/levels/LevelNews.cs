namespace Corvane.Gui.Shell;

/// <summary>Tells what a level has opened for the player.</summary>
public sealed record LevelNews(Func<int, IEnumerable<UnlockedView.Data>> Find) : IFeaturePart;
