namespace Corvane.Gui.Events;

// The data that the views of the season's stages and awards show.
public sealed partial class SeasonPassRewardsTab
{
    /// <summary>The data that views need to show an award of the season.</summary>
    public abstract record AwardItemBaseData
    {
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
    public sealed record AwardPerkData(PerkData award, int perkLevel) : AwardItemBaseData
    {
        /// <summary>The perk's effect, such as "+5%".</summary>
        public LString effectValue => PerkViewData.GetAmountText(award, perkLevel);

        public override LString Text => effectValue;
        public override LString Name => award.caption;
        public override Sprite? Icon => award.icon.GetSprite();
        public override int Count => 1;
        public override bool HasCounter => false;
    }

    /// <summary>A stage of the season, with its awards.</summary>
    /// <param name="showLocker">Whether a character marks the stage as the player's current one.</param>
    /// <param name="section">The section of the season to which the stage belongs. It decides the stage's colour.</param>
    /// <param name="wire">The player's progress to the next stage, from 0 to 1.</param>
    public sealed record StageAwardData(AwardItemBaseData simpleAward, AwardItemBaseData goldenAward, int stageIndex, bool showLocker, bool completed,
        SeasonPassAwardData.Section section, float wire, int missingPoints, bool isLast)
    {
        public static StageAwardData[] GetAll(SeasonPassProgress season)
        {
            var awards = season.data.awardsData;
            int last = season.lastCompletedStage;
            // These values are determined only once, because they are slow to compute, and a season can have many stages.
            var sections = awards.GetStageSectionMap();
            bool hasPass = season.HasGoldenPass;
            var shown = SeasonPassMainProgress.GetStageState(season);
            return [.. awards.awards.Select((_, stage) => Get(stage, isLast: stage == awards.awards.Length - 1))];

            StageAwardData Get(int stage, bool isLast)
            {
                // The points on the way from this stage to the next one.
                int cost = awards.GetTotalPoints(stage + 1), paid = shown.index == stage + 1 ? shown.points : 0;
                float paidShare = cost > 0 ? paid / (float)cost : 0;
                return new(
                    simpleAward: GetAward(stage, isGold: false),
                    goldenAward: GetAward(stage, isGold: true),
                    stageIndex: stage,
                    showLocker: stage == last && !isLast,
                    completed: stage <= last,
                    section: sections.GetValueOrDefault(stage),
                    wire: stage == last ? paidShare : stage < last ? 1 : 0,
                    missingPoints: Math.Max(cost - paid, 0),
                    isLast: isLast);
            }

            AwardItemBaseData GetAward(int stage, bool isGold) => AwardItemBaseData.Create(season, stage, isGold) with
            {
                section = sections.GetValueOrDefault(stage),
                state = GetState(season, stage, isGold, hasPass)
            };
        }

        static SeasonPassAwardView.AwardItemState GetState(SeasonPassProgress season, int stage, bool isGold, bool hasPass)
        {
            if (isGold && !hasPass)
                return SeasonPassAwardView.AwardItemState.Locked;
            if (season.IsReceived(stage, isGold))
                return SeasonPassAwardView.AwardItemState.Taken;
            return stage <= season.lastCompletedStage ? SeasonPassAwardView.AwardItemState.Ready : SeasonPassAwardView.AwardItemState.NotAvailable;
        }
    }
}
