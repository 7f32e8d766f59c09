namespace Corvane.Gui.Events;

// The stages of the season as the tab shows them.
public sealed partial class SeasonPassRewardsTab
{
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

        /// <summary>Creates the data of all stages.</summary>
        public static StageAwardData[] GetAll(SeasonPassProgress season)
        {
            // Both are slow to compute, so this happens only once for all stages.
            var sections = season.data.awardsData.GetStageSectionMap();
            var current = SeasonPassMainProgress.GetStageState(season);
            return [.. season.data.awardsData.awards.Select((_, stage) => Create(season, stage, sections.GetValueOrDefault(stage), current))];
        }

        /// <param name="current">The stage towards which the player is working, and the points that the player already has for it.</param>
        static StageAwardData Create(SeasonPassProgress season, int stage, SeasonPassAwardData.Section section, SeasonPassMainProgress.StageState current)
        {
            var awards = season.data.awardsData;
            int last = season.lastCompletedStage, next = stage + 1;
            bool isLast = next == awards.awards.Length;
            // Despite its name, GetTotalPoints returns the points for a single stage.
            int cost = isLast ? 0 : awards.GetTotalPoints(next);
            int paid = current.index == next ? current.points : 0;
            return new(
                simpleAward: CreateAward(season, stage, isGold: false, section),
                goldenAward: CreateAward(season, stage, isGold: true, section),
                stageIndex: stage,
                showLocker: stage == last && !isLast,
                completed: stage <= last,
                section: section,
                wire: stage < last ? 1 : cost > 0 ? paid / (float)cost : 0,
                missingPoints: Math.Max(cost - paid, 0),
                isLast: isLast);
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

        static SeasonPassAwardView.AwardItemState GetState(SeasonPassProgress season, int stage, bool isGold)
        {
            if (isGold && !season.HasGoldenPass)
                return SeasonPassAwardView.AwardItemState.Locked;
            if (season.IsReceived(stage, isGold))
                return SeasonPassAwardView.AwardItemState.Taken;
            return stage <= season.lastCompletedStage ? SeasonPassAwardView.AwardItemState.Ready : SeasonPassAwardView.AwardItemState.NotAvailable;
        }
    }
}
