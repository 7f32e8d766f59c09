namespace Corvane.Gui;

/// <summary>A marker interface for screens with new rewards. If one opens on the way to another screen, the game waits until the player closes it.</summary>
public interface IRewardScreen;
