namespace Corvane.Gui.Events;

/// <summary>Explains the reward that a skin yields repeatedly: one reward, the time between two rewards, and the sum of all rewards.</summary>
public sealed class PromoSkinRewardInfoRenderer : PromoBlockRenderer
{
    readonly ItemStackView _rewardBlock = new(64), _totalReward = new(64);
    readonly TimeLabel _period = new("", Palette.Cocoa, 32);

    public PromoSkinRewardInfoRenderer()
    {
        With = [new Row { Gap = 24, Align = new(.5f), FitsWidth = true, FitsHeight = true }];
        Children = [_rewardBlock, _period, new Glyph("next", 34) { Color = Palette.Mocha }, _totalReward];
    }

    protected override void Show(PromoView.Data data)
    {
        // For other skins, the button that opens this explanation is hidden.
        if (data.promo?.Data is not CitySlotSkinPromoData { skin: { hasReward: true, rewardInfo: var reward } })
            return;
        _rewardBlock.SetData(reward.item);
        _period.Localized(new LDuration(reward.nextItemDuration));
        _totalReward.SetData(reward.Total);
    }
}
