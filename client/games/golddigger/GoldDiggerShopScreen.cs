using Corvane.Games;
using Corvane.Gui.Events;

namespace Corvane.Gui.Games;

/// <summary>Ray's stall in the digging event. It sells shovels, feed, decorations and other items for coins or goods.</summary>
/// <remarks>Don't rename this class: players' devices store data of the <see cref="GoldDiggerShovelsScreen"/> under its name.</remarks>
public sealed class GoldDiggerShopScreen() : EventShopScreen<GoldDiggerEventBehavior>(keeper: "ray");
