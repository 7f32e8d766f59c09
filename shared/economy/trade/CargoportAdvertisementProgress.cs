namespace Corvane;

/// <summary>Progress with the video that speeds up a ship.</summary>
public sealed class CargoportAdvertisementProgress : AdvertisementProgress<CargoportAdvertisementData>;
