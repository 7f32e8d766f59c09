using Corvane.Games;
using Corvane.Gui.Events;

namespace Corvane.Gui.Games;

/// <summary>Ray's stall.</summary>
public sealed class GoldDiggerShopScreen() : EventShopScreen<GoldDiggerEventBehavior>("ray");
