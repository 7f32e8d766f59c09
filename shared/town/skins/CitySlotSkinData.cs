namespace Corvane;

/// <summary>A skin that changes the appearance of a building or decoration in the town.</summary>
[ItemStackType(StackType.CitySlotSkin, ResourceType.CitySlotSkin)]
public class CitySlotSkinData : GameItem, ISeasonPassAwardItem
{
    /// <summary>A reward that the player can collect from the skin repeatedly, for a limited time.</summary>
    public class RewardData
    {
        public ItemStack item;

        /// <summary>The time between two rewards.</summary>
        public Duration nextItemDuration;

        /// <summary>How long the skin gives rewards, from the moment it is first applied.</summary>
        public Duration availableDuration;

        /// <summary>The total amount shown in offers. The player can collect one reward more, because the first is available at once.</summary>
        public ItemStack Total =>
            item.WithAmount(WalletMath.Multiply(item.amount, IntMath.Divide(availableDuration.value, nextItemDuration.value)));
    }

    [NamedAfterRecord]
    public AssetReferenceGameObject view = new();

    public AssetReferenceGameObject uiView = new();

    /// <summary>Whether the player can replace the skin with another one.</summary>
    public bool removable = true;

    public AssetReferenceSprite awardBg = new();
    public bool hasReward;
    public RewardData rewardInfo = new();

    [KeyGeneration("[type].[name].desc.seasonpass")]
    public Lkey seasonPassDescription = new();

    public Lkey GetSeasonPassDescription() => seasonPassDescription;

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (view.IsNull())
            result.NoAsset(nameof(view));
    }
}
