namespace Corvane.Gui.Events;

// The stages of the season as the tab shows them.
public sealed partial class SeasonPassRewardsTab
{
    /// <summary>A stage of the season, with its awards and the way to the next stage.</summary>
    /// <param name="completed">Whether the player has completed the stage.</param>
    /// <param name="showLocker">Whether the lamplighter marks the stage, because it is the last completed one. The season's last stage is never marked.</param>
    /// <param name="isLast">Whether the season has no further stage.</param>
    /// <param name="progress">The player's progress to the next stage, from 0 to 1.</param>
    /// <param name="missingPoints">The points that the player still needs for the next stage. If that is complete, its whole cost.</param>
    public sealed record StageAwardData(
        AwardItemBaseData simpleAward, AwardItemBaseData goldenAward, bool completed, bool showLocker, bool isLast, float progress, int missingPoints)
    {
        public int stageIndex => simpleAward.index;

        /// <summary>The section of the season to which the stage belongs. It decides the stage's colour.</summary>
        public SeasonPassAwardData.Section section => simpleAward.section;

        public bool HasReadyAward =>
            simpleAward.state == SeasonPassAwardView.AwardItemState.Ready || goldenAward.state == SeasonPassAwardView.AwardItemState.Ready;

        /// <summary>Creates the data of all stages.</summary>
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
            var stages = season.data.awardsData.awards;
            int lastCompleted = season.lastCompletedStage, next = stage + 1;
            bool isLast = next == stages.Length;
            // An example: stage 4 costs 50 points, and the player has 20. Stage 3 then shows a progress of 0.4 and 30 missing points.
            int nextCost = isLast ? 0 : stages[next].points;
            int pointsForNext = goal.index == next ? goal.points : 0;
            float share = nextCost > 0 ? pointsForNext / (float)nextCost : 0;
            return new(
                simpleAward: CreateAward(season, stage, isGold: false, section),
                goldenAward: CreateAward(season, stage, isGold: true, section),
                completed: stage <= lastCompleted,
                showLocker: stage == lastCompleted && !isLast,
                isLast: isLast,
                progress: next <= lastCompleted ? 1 : share,
                missingPoints: Math.Max(nextCost - pointsForNext, 0));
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
