using Corvane.Games;
using Corvane.Gui.Events;

namespace Corvane.Gui.Games;

public sealed class GoldDiggerShopScreen() : EventShopScreen<GoldDiggerEventBehavior>("ray");
