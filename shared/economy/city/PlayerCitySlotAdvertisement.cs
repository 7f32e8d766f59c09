namespace Corvane;

/// <summary>A place where the city shows a rewarded video.</summary>
public sealed class PlayerCitySlotAdvertisement : PlayerCitySlot;
