namespace Corvane;

/// <summary>The city's slots by their ids, which are negative.</summary>
public sealed class PlayerCitySlotCollection : SceneIdCollection<PlayerCitySlot>;
