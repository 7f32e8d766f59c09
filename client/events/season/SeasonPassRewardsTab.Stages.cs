namespace Corvane.Gui.Events;

// The stages of the season as the tab shows them.
public sealed partial class SeasonPassRewardsTab
{
    /// <summary>The way from one stage to the next. For example, if that costs 50 points and the player has 20, the progress is 0.4.</summary>
    /// <param name="Points">The player's points for the next stage, as the season's progress bar shows them. 0 while the bar shows another stage.</param>
    public sealed record NextStage(bool IsCompleted, int Cost, int Points)
    {
        /// <summary>The player's progress to the next stage, from 0 to 1.</summary>
        public float Progress => IsCompleted ? 1 : Cost > 0 ? Points / (float)Cost : 0;

        /// <summary>The number that the lamplighter shows. The animation of new stages needs it even if the next stage is already complete.</summary>
        public int MissingPoints => Math.Max(Cost - Points, 0);
    }

    /// <summary>A stage of the season, with its awards.</summary>
    /// <param name="Next">The way to the next stage, or null if this is the season's last one.</param>
    public sealed record StageAwardData(AwardItemBaseData simpleAward, AwardItemBaseData goldenAward, bool completed, NextStage? Next)
    {
        public int stageIndex => simpleAward.index;

        /// <summary>Whether the lamplighter marks the stage, because the player is working towards the next one.</summary>
        public bool showLocker => completed && Next is { IsCompleted: false };

        /// <summary>The section of the season to which the stage belongs. It decides the stage's colour.</summary>
        public SeasonPassAwardData.Section section => simpleAward.section;

        public bool HasReadyAward =>
            simpleAward.state == SeasonPassAwardView.AwardItemState.Ready || goldenAward.state == SeasonPassAwardView.AwardItemState.Ready;

        public static StageAwardData[] GetAll(SeasonPassProgress season)
        {
            // Both are slow to compute, so this happens only once for all stages.
            var sections = season.data.awardsData.GetStageSectionMap();
            var goal = SeasonPassMainProgress.GetStageState(season);
            return [.. season.data.awardsData.awards.Select((_, stage) => Create(season, stage, sections.GetValueOrDefault(stage), goal))];
        }

        /// <param name="goal">The stage towards which the player is working, and the points that the player already has for it.</param>
        static StageAwardData Create(SeasonPassProgress season, int stage, SeasonPassAwardData.Section section, SeasonPassMainProgress.StageState goal)
        {
            int next = stage + 1;
            return new(
                simpleAward: CreateAward(season, stage, isGold: false, section),
                goldenAward: CreateAward(season, stage, isGold: true, section),
                completed: stage <= season.lastCompletedStage,
                Next: season.data.awardsData.awards.At(next) is { } award
                    ? new(IsCompleted: next <= season.lastCompletedStage, Cost: award.points, Points: next == goal.index ? goal.points : 0)
                    : null);
        }

        static AwardItemBaseData CreateAward(SeasonPassProgress season, int stage, bool isGold, SeasonPassAwardData.Section section)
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

        static SeasonPassAwardView.AwardItemState GetState(SeasonPassProgress season, int stage, bool isGold) =>
            isGold && !season.HasGoldenPass ? SeasonPassAwardView.AwardItemState.Locked
            : season.IsReceived(stage, isGold) ? SeasonPassAwardView.AwardItemState.Taken
            : stage <= season.lastCompletedStage ? SeasonPassAwardView.AwardItemState.Ready
            : SeasonPassAwardView.AwardItemState.NotAvailable;
    }
}
