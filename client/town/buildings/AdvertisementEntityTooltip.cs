using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>The sign of an advertisement board. Shows that a rewarded video is available, and what the reward is.</summary>
public sealed class AdvertisementEntityTooltip() : PinTooltip("video")
{
    public Task Show(EntityBehaviour entity, AdvertisementData data)
    {
        Pin.Icon = data.icon.GetSprite()?.Name ?? Pin.Icon;
        Pin.Show(Pin.State.Ready);
        if (data.GetRewardData()?.Rewards.FirstOrDefault() is { exists: true } reward && reward.GetIcon() is var icon)
        {
            Pin.Add(new Pill(40, new Amount(icon, $"+{reward.amount}", 26)).Around(130, 74));
            // Reserves the space of the label. Other signs keep away only from direct children of the tooltip, but the label is a child of the pin.
            this.Add(new Panel().Around(80, -46, 120, 40));
        }
        return Show(entity);
    }
}
