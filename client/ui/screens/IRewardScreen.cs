namespace Corvane.Gui;

/// <summary>A screen that shows what the player has just got. Nothing but the player closes it.</summary>
public interface IRewardScreen;
