namespace Corvane.Gui;

/// <summary>A marker interface for screens that show rewards which the player has just received. The game never closes them on its own.</summary>
public interface IRewardScreen;
