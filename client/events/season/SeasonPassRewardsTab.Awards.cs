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

        /// <summary>The text over the award's picture: the amount of items, or a perk's effect, such as "+5%".</summary>
        public virtual LString Text => Count;

        /// <summary>Whether the picture needs its <see cref="Text"/>. False for single skins, decorations and avatars.</summary>
        public bool NeedsText => HasCounter || Type == null;

        public abstract LString Name { get; }

        public abstract LString Description { get; }

        public abstract Sprite? Icon { get; }

        /// <summary>The amount of items. 1 for a perk.</summary>
        public abstract int Count { get; }

        /// <summary>Whether the amount should be shown. False for perks, and for single skins, decorations and avatars.</summary>
        public abstract bool HasCounter { get; }

        /// <summary>The type of the items. Null for a perk.</summary>
        public virtual StackType? Type => null;

        /// <summary>Returns the award's picture. Avatars are loaded first.</summary>
        public virtual Task<Sprite?> GetSprite() => Task.FromResult(Icon);

        /// <summary>Shows the award's picture on an image as soon as it has loaded.</summary>
        public async Task ShowOn(Image image) => image.Show(await GetSprite());

        /// <summary>Creates the data of a stage's award.</summary>
        /// <param name="section">The section of the stage. Only needed if the player can open the award's tooltip, which shows it.</param>
        public static AwardItemBaseData Create(SeasonPassProgress season, int stage, bool isGold, SeasonPassAwardData.Section section = default)
        {
            var awards = season.data.awardsData;
            var golden = awards.awards[stage].goldenAward;
            var award = awards.awards[stage].Get(isGold);
            AwardItemBaseData data = isGold && golden.PerkOrNone is { } perk
                ? new AwardPerkData(perk, awards.GetPerkLevel(stage))
                : new AwardStackData(award.GetActualAward(stage, isGold))
                {
                    cashCompensation = award.cashCompensation,
                    standEnabled = isGold && golden.stand.enabled,
                };
            return data with { index = stage, isGold = isGold, section = section, state = GetState(season, stage, isGold) };
        }

        static SeasonPassAwardView.AwardItemState GetState(SeasonPassProgress season, int stage, bool isGold)
        {
            if (isGold && !season.HasGoldenPass)
                return SeasonPassAwardView.AwardItemState.Locked;
            if (season.IsReceived(stage, isGold))
                return SeasonPassAwardView.AwardItemState.Taken;
            return stage <= season.lastCompletedStage ? SeasonPassAwardView.AwardItemState.Ready : SeasonPassAwardView.AwardItemState.NotAvailable;
        }
    }

    /// <summary>An award that consists of items, such as goods, a skin or a chest.</summary>
    public sealed record AwardStackData(ItemStack award) : AwardItemBaseData
    {
        public override LString Name => award.GetName();
        public override LString Description => award.GetSeasonPassDescription();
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
        public LString effectValue => PerkViewData.GetAmountText(award, perkLevel);

        public override LString Text => effectValue;
        public override LString Name => award.caption;
        public override LString Description => PerkViewData.GetDescription(award, perkLevel);
        public override Sprite? Icon => award.icon.GetSprite();
        public override int Count => 1;
        public override bool HasCounter => false;
    }

    /// <summary>A stage of the season, with its awards.</summary>
    /// <param name="showLocker">Whether a character marks the stage as the player's current one.</param>
    /// <param name="section">The section of the season to which the stage belongs. It decides the stage's colour.</param>
    /// <param name="wire">The player's progress to the next stage, from 0 to 1.</param>
    /// <param name="missingPoints">The points that the player still needs on the way from this stage to the next one.</param>
    public sealed record StageAwardData(AwardItemBaseData simpleAward, AwardItemBaseData goldenAward, int stageIndex, bool showLocker, bool completed,
        SeasonPassAwardData.Section section, float wire, int missingPoints, bool isLast)
    {
        public bool HasReadyAward =>
            simpleAward.state == SeasonPassAwardView.AwardItemState.Ready || goldenAward.state == SeasonPassAwardView.AwardItemState.Ready;

        public static StageAwardData[] GetAll(SeasonPassProgress season)
        {
            var awards = season.data.awardsData;
            int last = season.lastCompletedStage;
            // These values are determined only once, because they are slow to compute, and a season can have many stages.
            var sections = awards.GetStageSectionMap();
            var shown = SeasonPassMainProgress.GetStageState(season);
            return [.. awards.awards.Select((_, stage) =>
            {
                var section = sections.GetValueOrDefault(stage);
                bool isLast = stage == awards.awards.Length - 1;
                // Despite its name, GetTotalPoints returns the points for a single stage.
                int cost = awards.GetTotalPoints(stage + 1), paid = shown.index == stage + 1 ? shown.points : 0;
                float paidShare = cost > 0 ? paid / (float)cost : 0;
                return new StageAwardData(
                    simpleAward: AwardItemBaseData.Create(season, stage, isGold: false, section),
                    goldenAward: AwardItemBaseData.Create(season, stage, isGold: true, section),
                    stageIndex: stage,
                    showLocker: stage == last && !isLast,
                    completed: stage <= last,
                    section: section,
                    wire: stage == last ? paidShare : stage < last ? 1 : 0,
                    missingPoints: Math.Max(cost - paid, 0),
                    isLast: isLast);
            })];
        }
    }
}
