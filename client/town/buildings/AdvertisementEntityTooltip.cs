using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>The sign of an advertisement board. Shows the available reward.</summary>
public sealed class AdvertisementEntityTooltip() : PinTooltip("video")
{
    /// <summary>Shows the sign. Called only once, because the sign is destroyed when it closes.</summary>
    public Task Show(EntityBehaviour entity, AdvertisementData data)
    {
        Pin.Icon = data.icon.GetSprite()?.Name ?? Pin.Icon;
        Pin.Show(Pin.State.Ready);
        if (data.GetRewardData()?.Rewards.FirstOrDefault() is { exists: true } reward)
        {
            var label = new Pill(40, new Amount(reward.GetIcon(), $"+{reward.amount}", 26));
            // The label moves with the pin. Other signs keep away only from direct children of the tooltip, so an empty panel reserves its space.
            Pin.Add(PlaceLabel(label));
            this.Add(PlaceLabel(new Panel().Sized(120, 40)));
        }
        return Show(entity);
    }

    /// <summary>Places a component to the lower right of the pin, relative to the pin's tip. That is also the position of the tooltip.</summary>
    static T PlaceLabel<T>(T thing) where T : UIComponent => thing.On(Anchor.Bottom, 80, 46);
}
