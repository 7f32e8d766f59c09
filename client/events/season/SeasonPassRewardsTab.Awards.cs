namespace Corvane.Gui.Events;

// The data that the views of the season's awards show.
public sealed partial class SeasonPassRewardsTab
{
    /// <summary>The data that views need to show an award of the season.</summary>
    public abstract record AwardItemBaseData
    {
        /// <summary>The index of the award's stage.</summary>
        public int index { get; init; }

        /// <summary>The diamonds that players can take instead if they can't use the award yet.</summary>
        public int cashCompensation { get; init; }

        public bool isGold { get; init; }

        public SeasonPassAwardView.AwardItemState state { get; init; }

        public SeasonPassAwardData.Section section { get; init; }

        /// <summary>Whether the season's record marks the award as important, so that the <see cref="SeasonPassStandView"/> can advertise it.</summary>
        public bool standEnabled { get; init; }

        /// <summary>The text over the award's picture, such as the amount.</summary>
        public abstract LString Text { get; }

        public abstract LString Name { get; }

        public abstract Sprite? Icon { get; }

        public abstract int Count { get; }

        /// <summary>Whether the amount should be shown. False for single skins, decorations and avatars.</summary>
        public abstract bool HasCounter { get; }

        /// <summary>The type of the items. Null for a perk.</summary>
        public virtual StackType? Type => null;

        /// <summary>Returns the award's picture. Avatars are loaded first.</summary>
        public virtual Task<Sprite?> GetSprite() => Task.FromResult(Icon);

        /// <summary>Shows the award's picture on an image as soon as it has loaded.</summary>
        public async Task ShowOn(Image image) => image.Show(await GetSprite());

        /// <summary>Creates the data of an award. Callers that need its <see cref="state"/> must set it themselves.</summary>
        public static AwardItemBaseData Create(SeasonPassProgress season, int stage, bool isGold)
        {
            var awards = season.data.awardsData;
            var golden = awards.awards[stage].goldenAward;
            var award = awards.awards[stage].Get(isGold);
            return isGold && golden.PerkOrNone is { } perk
                ? new AwardPerkData(perk, awards.GetPerkLevel(stage)) { index = stage, isGold = true }
                : new AwardStackData(award.GetActualAward(stage, isGold))
                {
                    index = stage,
                    isGold = isGold,
                    cashCompensation = award.cashCompensation,
                    standEnabled = isGold && golden.stand.enabled,
                };
        }
    }

    /// <summary>An award that consists of items, such as goods, a skin or a chest.</summary>
    /// <param name="award">The items that the player gets.</param>
    public sealed record AwardStackData(ItemStack award) : AwardItemBaseData
    {
        public override LString Text => Count;
        public override LString Name => award.GetName();
        public override Sprite? Icon => award.GetIconSprite();
        public override int Count => award.amount;
        public override StackType? Type => award.stackType;
        public override bool HasCounter => award.amount > 1 || award.stackType is not (StackType.AvatarItem or StackType.FarmDecor or StackType.CitySlotSkin);

        public override async Task<Sprite?> GetSprite() =>
            award.stackType == StackType.AvatarItem ? await App.Assets.LoadAsync<Sprite>(award.avatar.GetAvatar().guid) : Icon;
    }

    /// <summary>An award that gives a perk or raises the perk's level. The player doesn't need to take it.</summary>
    /// <param name="award">The perk.</param>
    /// <param name="perkLevel">The level that the perk gets.</param>
    public sealed record AwardPerkData(PerkData award, int perkLevel) : AwardItemBaseData
    {
        /// <summary>The perk's effect, such as "+5%".</summary>
        public override LString Text => PerkViewData.GetAmountText(award, perkLevel);

        public override LString Name => award.caption;
        public override Sprite? Icon => award.icon.GetSprite();
        public override int Count => 1;
        public override bool HasCounter => false;
    }

    /// <summary>A stage of the season, with its awards.</summary>
    /// <param name="simpleAward">The free award.</param>
    /// <param name="goldenAward">The award for players with the golden pass.</param>
    /// <param name="stageIndex">The index of the stage.</param>
    /// <param name="showLocker">Whether a character marks the stage as the player's current one.</param>
    /// <param name="completed">Whether the player has reached the stage.</param>
    /// <param name="section">The section of the season to which the stage belongs. It decides the stage's colour.</param>
    /// <param name="wire">The player's progress to the next stage, from 0 to 1.</param>
    /// <param name="missingPoints">The points that the next stage still needs.</param>
    /// <param name="isLast">Whether this is the season's last stage.</param>
    public sealed record StageAwardData(AwardItemBaseData simpleAward, AwardItemBaseData goldenAward, int stageIndex, bool showLocker, bool completed,
        SeasonPassAwardData.Section section, float wire, int missingPoints, bool isLast);
}
