using Corvane.Modules;

namespace Corvane;

[SharedSerializable]
public class SeasonPassProgress
{
    public SeasonPassData? data { get; internal set; }

    public Timestamp playerStartTime { get; internal set; }

    /// <summary>The season has given the player a perk of that type.</summary>
    public bool IsPerkReceived(PerkType type) => Perks.InstanceReadonly.GetState(type) is { } perk && perk.source == (data?.itemId ?? ItemId.None);
}
