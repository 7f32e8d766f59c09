namespace Corvane.Trade;

/// <summary>Where the view of a ship or plane was at its last update. A change between home and away is animated. Planes that land are still away.</summary>
enum LastSeen
{
    /// <summary>The view wasn't updated yet. The first update shows the state without an animation.</summary>
    Never,
    Home,
    Away,
    Arriving,
}
