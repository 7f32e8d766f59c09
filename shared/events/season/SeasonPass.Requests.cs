namespace Corvane.Modules;

public sealed partial class SeasonPass
{
    /// <summary>Starts a season for the player.</summary>
    public sealed class Start : Request
    {
        /// <summary>The season.</summary>
        public SeasonPassData? item;

        /// <summary>The offset of the device's time zone from UTC.</summary>
        public Duration timezone;

        protected override void Process(SeasonPass module)
        {
            if (item is null || module.IsActiveSP(item))
                Fail("SeasonPass already started");
            if (item.GetRequirement(item.NearestSchedule.id) is not null)
                Fail("SeasonPass can't start. Requirements not completed");
            module.DropOldSeason();
            module.progress = new(item);
            // The player may have played this run before: if the device's clock was ahead, it has ended too early.
            bool isRestored = module.TryRestoreRun();
            module.progress.Start(timezone);
            if (!isRestored)
                Tutorial.Instance.tutorials.Remove(TutorialId.SeasonPassIntroTutorial); // So that it introduces each season.
            AnalyticsEvent.SeasonPassStart(item).ServerTrack();
        }
    }

    /// <summary>Gives the player the award of a completed stage.</summary>
    public sealed class GetAward : Request
    {
        /// <summary>The index of the stage.</summary>
        public int index;

        public bool isGolden;

        protected override void Process(SeasonPass module)
        {
            var season = module.progress;
            if (season is null)
                Fail("SeasonPass is not active");
            if (isGolden && !season.HasGoldenPass)
                Fail("Golden pass not exists");
            if (index < 0 || index > season.lastCompletedStage)
                Fail("Not enough points for award");
            var stage = season.data.awardsData.awards[index];
            if (isGolden && stage.goldenAward.isPerk)
                Fail("Attempt to get perk manually");
            if (season.IsReceived(index, isGolden))
                Fail("Award already taken");
            season.ReceiveAward(stage, index, isGolden);
        }
    }

    /// <summary>Starts the season's daily quests for a new day.</summary>
    public sealed class UpdateDailyQuests : Request
    {
        /// <inheritdoc cref="Start.timezone"/>
        public Duration timezone;

        protected override void Process(SeasonPass module)
        {
            var season = module.progress;
            if (season is not { completed: false })
                Fail("SeasonPass is not active");
            if (!season.CanUpdateDailyQuests(timezone))
                Fail("Bad update time. Daily quests still active");
            if (season.CanBeCompleted)
                Fail("SeasonPass is finished");
            season.dailyQuests.UpdateDailyQuests(season.data, timezone);
        }
    }

    /// <summary>Starts the season's long-term quests that have become available.</summary>
    public sealed class UpdateLongTermQuests : Request
    {
        protected override void Process(SeasonPass module)
        {
            var season = module.progress;
            if (season is null)
                Fail("SeasonPass progress is null");
            if (season.completed || season.CanBeCompleted)
                Fail("SeasonPass is finished");
            season.TryStartLongTermQuests();
        }
    }

    /// <summary>Completes all quests of the season whose tasks are done, and gives their rewards.</summary>
    public sealed class FinishReadyQuests : Request
    {
        protected override void Process(SeasonPass module)
        {
            if (module.progress is null)
                Fail("Season pass is not active");
            module.progress.FinishReadyQuests();
        }
    }

    // The end of a season. CompleteProgress ends it when its time is up, and GetFinalAwards gives the remaining awards. CompleteProgress can also do both.
    // If the golden pass is still worth buying then, the season stays until Finish closes it. A pass that is bought so late still activates the season's perks,
    // so each of these requests removes them. The responses record automatically what the player receives.

    /// <summary>Marks the season as completed after its time is up, and ends its quests and perks.</summary>
    public sealed class CompleteProgress : Request<Inventory.RewardsResponse>
    {
        /// <summary>Whether to give the remaining awards at once. Otherwise, <see cref="GetFinalAwards"/> gives them later.</summary>
        public bool getAwards;

        protected override void Process(SeasonPass module, Inventory.RewardsResponse response)
        {
            var season = module.progress;
            if (season is not { CanBeCompleted: true })
                Fail("SeasonPass can't be finished");
            season.Complete();
            if (getAwards)
                module.GiveFinalAwards(season);
            Perks.Instance.RemovePerks(season.data.itemId);
        }
    }

    /// <summary>Gives the remaining awards of a completed season.</summary>
    public sealed class GetFinalAwards : Request<Inventory.RewardsResponse>
    {
        protected override void Process(SeasonPass module, Inventory.RewardsResponse response)
        {
            var season = module.progress;
            if (season is not { completed: true })
                Fail("Can't get final awards");
            module.GiveFinalAwards(season);
            Perks.Instance.RemovePerks(season.data.itemId);
        }
    }

    /// <summary>Closes a completed season after the player's last chance to buy the golden pass.</summary>
    public sealed class Finish : Request
    {
        protected override void Process(SeasonPass module)
        {
            var season = module.progress;
            if (season is not { completed: true })
                Fail("SeasonPass not completed");
            GetAvailableAwards(season);
            module.FinishSeason(season);
            Perks.Instance.RemovePerks(season.data.itemId);
        }
    }
}
