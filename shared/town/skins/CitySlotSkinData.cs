namespace Corvane;

/// <summary>A look that the player can own and put on a city slot.</summary>
[ItemStackType(StackType.CitySlotSkin, ResourceType.CitySlotSkin)]
public class CitySlotSkinData : GameItem, ISeasonPassAwardItem
{
    /// <summary>A reward that the skin pays again and again for a while.</summary>
    public class RewardData
    {
        public ItemStack item;

        /// <summary>From one collection to the next.</summary>
        public Duration nextItemDuration;

        /// <summary>From the first day of the skin until it pays no more.</summary>
        public Duration availableDuration;

        /// <summary>All that can be collected.</summary>
        public ItemStack Total =>
            item.WithAmount(WalletMath.Multiply(item.amount, IntMath.Divide(availableDuration.value, nextItemDuration.value)));
    }

    [NamedAfterRecord]
    public AssetReferenceGameObject view = new();

    public AssetReferenceGameObject uiView = new();

    /// <summary>Can be replaced by another skin.</summary>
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
