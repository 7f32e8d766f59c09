namespace Corvane;

/// <summary>Raised before the level of a perk changes.</summary>
/// <param name="type">The perk's type.</param>
/// <param name="remove">Whether the perk is about to lose levels.</param>
public readonly record struct PerkWillChangeEvent(PerkType type, bool remove) : IServerEvent;

/// <summary>Raised after the level of a perk has changed.</summary>
/// <param name="type">The perk's type.</param>
/// <param name="removed">Whether the perk has lost levels.</param>
public readonly record struct PerkChangedEvent(PerkType type, bool removed) : IServerEvent;
