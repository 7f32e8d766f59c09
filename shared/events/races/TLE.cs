namespace Corvane.Modules;

/// <summary>The timed events that the player competes in.</summary>
public sealed partial class TLE : Module<TLE>;
