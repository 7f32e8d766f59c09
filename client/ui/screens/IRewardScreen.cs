namespace Corvane.Gui;

/// <summary>A marker interface for screens that show rewards which the player has just received. The game waits until the player has closed them.</summary>
public interface IRewardScreen;
