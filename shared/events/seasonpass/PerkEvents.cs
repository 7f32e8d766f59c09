namespace Corvane;

/// <summary>A perk is about to change.</summary>
/// <param name="type">The perk's type.</param>
/// <param name="remove">It loses a level.</param>
public readonly record struct PerkWillChangeEvent(PerkType type, bool remove) : IServerEvent;

/// <summary>A perk has changed.</summary>
/// <param name="type">The perk's type.</param>
/// <param name="removed">It lost a level.</param>
public readonly record struct PerkChangedEvent(PerkType type, bool removed) : IServerEvent;
