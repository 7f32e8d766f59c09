using Corvane.Gui.World;
using Corvane.Kit;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>The sign of an advertisement board. Shows that a rewarded video is available, and what the reward is.</summary>
public sealed class AdvertisementEntityTooltip : PinTooltip
{
    public AdvertisementEntityTooltip() : base("video")
    {
    }

    public Task Show(EntityBehaviour entity, AdvertisementData data)
    {
        Pin.Icon = data.icon.GetSprite()?.Name ?? Pin.Icon;
        Pin.Show(Pin.State.Ready);
        if (data.GetRewardData()?.Rewards.FirstOrDefault() is { exists: true } reward && reward.GetIcon() is var icon)
        {
            Pin.Add(new Pill(40, new Amount(icon, $"+{reward.amount}", 26)).Around(130, 74));
            // The label with the amount is a part of the pin. This empty panel covers the same area, so that other signs keep away from it.
            this.Add(new Panel().Around(80, -46, 120, 40));
        }
        return Show(entity);
    }
}
