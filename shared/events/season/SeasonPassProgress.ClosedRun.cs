using Corvane.Modules;

namespace Corvane;

// Copies the player's progress into a ClosedRun, which SeasonPass stores when the season is closed, and back if the same run starts again.
// Most members are the same in both classes. A common object for them would change the format in which profiles store them.
public sealed partial class SeasonPassProgress
{
    /// <summary>Returns the player's progress in the season, including the points and the golden pass in the wallet.</summary>
    internal SeasonPass.ClosedRun ToClosedRun() => new()
    {
        guid = guid,
        playerStartTime = playerStartTime,
        tickets = HasGoldenPass ? 1 : 0,
        points = CurrentStagePoints,
        lastCompletedStage = lastCompletedStage,
        receivedAwardIndexes = receivedAwardIndexes,
        receivedGoldAwardIndexes = receivedGoldAwardIndexes,
        compensatedAwards = compensatedAwards,
        activeLongTermQuests = activeLongTermQuests,
        completedLongTermQuests = completedLongTermQuests,
        activeLongTermPacks = activeLongTermPacks,
        dailyQuests = dailyQuests,
        openQuests = openQuests,
    };

    /// <summary>Restores the player's progress from a closed run of the season. The caller restores the points and the golden pass in the wallet.</summary>
    internal void Restore(SeasonPass.ClosedRun run)
    {
        // With a clock that was ahead, the player has joined the closed run in the future.
        playerStartTime = Timestamp.Min(run.playerStartTime, playerStartTime);
        lastCompletedStage = run.lastCompletedStage;
        receivedAwardIndexes = run.receivedAwardIndexes;
        receivedGoldAwardIndexes = run.receivedGoldAwardIndexes;
        compensatedAwards = run.compensatedAwards;
        activeLongTermQuests = run.activeLongTermQuests;
        completedLongTermQuests = run.completedLongTermQuests;
        activeLongTermPacks = run.activeLongTermPacks;
        dailyQuests = run.dailyQuests;
        openQuests = run.openQuests;
        Repair(); // Collections that the profile lacks can be null.
        ResumeQuests();
        ForgetPerks();
    }

    /// <summary>Lets <see cref="TryAwardPerks"/> activate the perks of completed stages again. They were removed when the run was closed.</summary>
    void ForgetPerks()
    {
        foreach (int stage in receivedGoldAwardIndexes.Where(IsPerkOrGone).ToArray())
            receivedGoldAwardIndexes.Remove(stage);
    }

    /// <summary>Returns whether the golden award of a stage is a perk, or the season no longer has the stage.</summary>
    bool IsPerkOrGone(int stage) => Stages.ElementAtOrDefault(stage) is not { } pack || pack.goldenAward.isPerk;
}
