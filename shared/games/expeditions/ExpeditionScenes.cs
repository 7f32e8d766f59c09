namespace Corvane.Modules;

/// <summary>The places of the expeditions as the player left them.</summary>
public sealed partial class ExpeditionScenes : Module<ExpeditionScenes>;
