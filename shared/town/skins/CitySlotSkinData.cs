namespace Corvane;

/// <summary>A skin that changes the appearance of a building or decoration in the town, or of one of its parts.</summary>
/// <remarks>Players own skins like other items, and can apply them to the buildings whose <see cref="CitySlotData.SkinGroup"/> contains them.</remarks>
[ItemStackType(StackType.CitySlotSkin, ResourceType.CitySlotSkin)]
public class CitySlotSkinData : GameItem, ISeasonPassAwardItem
{
    /// <summary>The model in the town.</summary>
    [NamedAfterRecord]
    public AssetReferenceGameObject view = new();

    /// <summary>A model that was made for screens. If empty, they show the one from the town.</summary>
    public AssetReferenceGameObject uiView = new();

    /// <summary>Whether the player can replace the skin with another one.</summary>
    public bool removable = true;

    /// <summary>The background of the screen that opens when the player gets the skin. Can be empty.</summary>
    public AssetReferenceSprite awardBg = new();

    /// <summary>Whether the skin gives rewards after it was applied. Otherwise, <see cref="rewardInfo"/> is ignored.</summary>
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

    /// <summary>A reward that the player can collect from the skin repeatedly, for a limited time.</summary>
    public class RewardData
    {
        public ItemStack item;

        /// <summary>The time between two rewards.</summary>
        public Duration nextItemDuration;

        /// <summary>How long the skin gives rewards, from the moment it is first applied.</summary>
        public Duration availableDuration;

        /// <summary>The total amount that offers promise: 7 rewards for a skin that gives one each day for 7 days.</summary>
        /// <remarks>The player can collect one reward more than that, because the first is available at once.</remarks>
        public ItemStack Total =>
            item.WithAmount(WalletMath.Multiply(item.amount, IntMath.Divide(availableDuration.value, nextItemDuration.value)));
    }
}
