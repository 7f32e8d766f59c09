using Corvane.Gui.Events;

namespace Corvane.Gui.Games;

/// <summary>The gift boxes that hide an award of the event with river races. The player opens one of them.</summary>
public sealed class PlaneMiniGameAwardScreen : MiniGameAwardScreen;
