using Corvane.Gui.Events;

namespace Corvane.Gui.Games;

/// <summary>The gift boxes with an award of the event with river races. The player chooses one, but each contains the same award.</summary>
public sealed class PlaneMiniGameAwardScreen : MiniGameAwardScreen;
