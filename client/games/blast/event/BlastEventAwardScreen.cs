using Corvane.Gui.Events;

namespace Corvane.Gui.Games;

/// <summary>The gift boxes that hide an award of The Great Sort. The player opens one of them.</summary>
public sealed class BlastEventAwardScreen : MiniGameAwardScreen;
