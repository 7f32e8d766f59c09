namespace Corvane.Gui.Events;

// What the views of the season's awards show.
public sealed partial class SeasonPassRewardsTab
{
    /// <summary>An award of the season.</summary>
    public abstract record AwardItemBaseData
    {
        /// <summary>Its stage.</summary>
        public int index { get; init; }

        /// <summary>Diamonds for those who can't use it yet.</summary>
        public int cashCompensation { get; init; }

        public bool isGold { get; init; }

        public SeasonPassAwardView.AwardItemState state { get; init; }

        public SeasonPassAwardData.Section section { get; init; }

        /// <summary>The season puts it on show.</summary>
        public bool standEnabled { get; init; }

        /// <summary>What is drawn on it besides its picture.</summary>
        public abstract LString Text { get; }

        public abstract LString Name { get; }

        public abstract Sprite? Icon { get; }

        public abstract int Count { get; }

        /// <summary>Its number says something.</summary>
        public abstract bool HasCounter { get; }

        /// <summary>Faces have to be loaded first.</summary>
        public virtual Task<Sprite?> GetSprite() => Task.FromResult(Icon);

        /// <summary>As soon as its picture is there.</summary>
        public async Task ShowOn(Image image) => image.Show(await GetSprite());

        /// <summary>One that is only shown, not taken.</summary>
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

    /// <summary>Something to have.</summary>
    /// <param name="award">As the player would get it now.</param>
    public sealed record AwardStackData(ItemStack award) : AwardItemBaseData
    {
        public override LString Text => Count;
        public override LString Name => award.GetName();
        public override Sprite? Icon => award.GetIconSprite();
        public override int Count => award.amount;
        public override bool HasCounter => award.amount > 1 || award.stackType is not (StackType.AvatarItem or StackType.FarmDecor or StackType.CitySlotSkin);

        public override async Task<Sprite?> GetSprite() => award.stackType == StackType.AvatarItem ? await App.Assets.LoadAsync<Sprite>(award.avatar.GetAvatar().guid) : Icon;
    }

    /// <summary>A perk, which works by itself.</summary>
    /// <param name="award">The perk.</param>
    /// <param name="perkLevel">Up to which it is raised.</param>
    public sealed record AwardPerkData(PerkData award, int perkLevel) : AwardItemBaseData
    {
        /// <summary>"+5%".</summary>
        public LString effectValue => PerkViewData.GetAmountText(award, perkLevel);

        public override LString Text => effectValue;
        public override LString Name => award.caption;
        public override Sprite? Icon => award.icon.GetSprite();
        public override int Count => 1;
        public override bool HasCounter => false;
    }

    /// <summary>A lamp with what hangs on it.</summary>
    /// <param name="simpleAward">For everybody.</param>
    /// <param name="goldenAward">For those with a ticket.</param>
    /// <param name="stageIndex">Counts the lamps.</param>
    /// <param name="showLocker">The player works on the next one.</param>
    /// <param name="completed">It burns.</param>
    /// <param name="section">The part of the road.</param>
    /// <param name="wire">How much of the way to the next one is lit, from 0 to 1.</param>
    /// <param name="missingPoints">For the next one.</param>
    /// <param name="isLast">No other follows.</param>
    public sealed record StageAwardData(AwardItemBaseData simpleAward, AwardItemBaseData goldenAward, int stageIndex, bool showLocker, bool completed,
        SeasonPassAwardData.Section section, float wire, int missingPoints, bool isLast);
}
