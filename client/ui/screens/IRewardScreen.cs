namespace Corvane.Gui;

/// <summary>A marker interface for screens that show rewards which the player has just received. The game doesn't take the player to another screen until they are closed.</summary>
public interface IRewardScreen;
