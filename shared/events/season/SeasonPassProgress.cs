using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in a season.</summary>
/// <remarks>
/// The base class contains what the player has reached. The points for the next stage and the golden pass are items in the player's wallet.
/// The end of a season has three steps. <see cref="CanBeCompleted"/> is true as soon as the season's time is up, <see cref="completed"/> when its quests and
/// perks have ended, and <see cref="awardsRecieved"/> when the player has the remaining awards. The season then only stays if the golden pass is still worth
/// buying.
/// </remarks>
[SharedSerializable]
public sealed partial class SeasonPassProgress : RestorableSeasonProgress
{
    /// <summary>Creates an empty object, into which a stored profile is read.</summary>
    public SeasonPassProgress()
    {
    }

    /// <summary>Creates the progress of a player who joins the season now.</summary>
    public SeasonPassProgress(SeasonPassData season)
    {
        data = season;
        playerStartTime = Timestamp.Now;
        SetSchedule();
    }

    public SeasonPassData data { get; internal set; } = null!;

    /// <summary>Whether the season's time is up and its quests were removed. The quest ids stored here are then outdated.</summary>
    public bool completed { get; internal set; }

    /// <summary>Whether the final awards have been given. Profiles store the name, so the spelling mistake must stay.</summary>
    public bool awardsRecieved { get; internal set; }

    public Duration PlayerTimeFromStart => Timestamp.Now - playerStartTime;

    public bool HasGoldenPass => Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(data.goldenPassItem, 1)) > 0;

    /// <summary>Whether the golden pass is still worth buying after the season's end: the player has completed more than the free first stage.</summary>
    public bool HasLastChance => lastCompletedStage >= 1 && !awardsRecieved && !HasGoldenPass;

    SeasonPassAwardData.AwardPack[] Stages => data.awardsData.awards;

    /// <summary>Starts the first quests of the season, and gives what the player's points and golden pass already allow.</summary>
    internal void Start(Duration timezone)
    {
        TryStartLongTermQuests();
        // If the player's progress was restored from a closed run, today's quests may already exist.
        if (CanUpdateDailyQuests(timezone))
            dailyQuests.UpdateDailyQuests(data, timezone);
        TryUpdateStage();
        // The player may already own a golden pass, such as one left over from an earlier season.
        TryAwardPerks();
    }

    /// <summary>Restores the player's progress from a closed run of the season. The caller restores the points and the golden pass in the wallet.</summary>
    internal void Restore(SeasonPass.ClosedRun run)
    {
        // With a clock that was ahead, the player has joined the closed run in the future.
        var joined = Timestamp.Min(run.playerStartTime, playerStartTime);
        TakeOver(run);
        playerStartTime = joined;
        Repair();
        ResumeQuests();
        ForgetPerks();
    }

    /// <summary>Lets <see cref="TryAwardPerks"/> activate the perks of completed stages again. They were removed when the run was closed.</summary>
    void ForgetPerks()
    {
        // Also forgets stages that no longer exist.
        int[] stages = [.. receivedGoldAwardIndexes.Where(stage => Stages.ElementAtOrDefault(stage) is not { goldenAward.isPerk: false })];
        foreach (int stage in stages)
            receivedGoldAwardIndexes.Remove(stage);
    }
}
