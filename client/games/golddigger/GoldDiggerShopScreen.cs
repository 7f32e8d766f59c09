using Corvane.Games;
using Corvane.Gui.Events;

namespace Corvane.Gui.Games;

/// <summary>The shop of the digging event.</summary>
public sealed class GoldDiggerShopScreen() : EventShopScreen<GoldDiggerEventBehavior>("ray");
