namespace Corvane.Modules;

/// <summary>The expeditions that the player has been on.</summary>
public sealed partial class Expeditions : Module<Expeditions>;
