using Corvane.Gui.Events;

namespace Corvane.Gui.Games;

/// <summary>The gift boxes from which the player chooses an award of the event with river races.</summary>
public sealed class PlaneMiniGameAwardScreen : MiniGameAwardScreen;
