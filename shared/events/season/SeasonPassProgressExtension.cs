using AwardInfo = Corvane.SeasonPassProgress.SearchAwardData;

namespace Corvane;

/// <summary>Methods that search the awards of a season.</summary>
public static class SeasonPassProgressExtension
{
    /// <summary>The values of <c>isGolden</c> for the awards of one stage: first the normal one, then the golden one.</summary>
    static readonly bool[] BothSides = [false, true];

    /// <summary>Returns the awards that currently give the player a certain kind of stack, in the order of the stages. Leaves out perks.</summary>
    /// <remarks>An award gives diamonds instead of an item that the player already owns.</remarks>
    /// <param name="isNotReceived">Whether to leave out the awards that the player has already received.</param>
    public static IEnumerable<AwardInfo> GetAwardsByType(this SeasonPassProgress progress, StackType awardType, bool isNotReceived)
    {
        var stages = progress.data.awardsData.awards;
        for (int stage = 0; stage < stages.Length; stage++)
            foreach (bool isGolden in BothSides)
            {
                if (isGolden && stages[stage].goldenAward.isPerk)
                    continue;
                if (isNotReceived && progress.IsReceived(stage, isGolden))
                    continue;
                var award = progress.Describe(stage, isGolden);
                if (award.stack.stackType == awardType)
                    yield return award;
            }
    }

    // In the names of these methods, "available" means that the season offers the award, whether or not the player has received it.

    public static IEnumerable<AwardInfo> GetNotReceivedAwardsByType(this SeasonPassProgress progress, StackType awardType) =>
        progress.GetAwardsByType(awardType, isNotReceived: true);

    public static IEnumerable<AwardInfo> GetAvailableAwardsByType(this SeasonPassProgress progress, StackType awardType) =>
        progress.GetAwardsByType(awardType, isNotReceived: false);

    /// <summary>Returns the first award with the same item as the stack, in any amount. Null if there is none.</summary>
    public static AwardInfo? GetAvailableAward(this SeasonPassProgress progress, ItemStack stack) =>
        progress.GetAvailableAwardsByType(stack.stackType).FirstOrDefault(award => award.stack == stack);

    /// <summary>Returns the award for the display stand on the season's screen: an important golden award or a farm decoration. Null if none is left.</summary>
    public static AwardInfo? GetStandAward(this SeasonPassProgress progress)
    {
        // 1. An important golden award of a stage that lies ahead.
        var golden = FindNext(progress, GetGoldenStandAward);
        if (golden is not null && golden.index > progress.lastCompletedStage)
            return golden;

        // 2. The last important golden award, if the player hasn't collected it. A farm decoration of a later stage takes precedence.
        var decor = FindNext(progress, GetAnyFarmDecor);
        bool isDecorLater = decor?.index > golden?.index;
        if (golden is not null && !isDecorLater && CanStillGet(progress, golden))
            return golden;

        // 3. That farm decoration.
        return decor is not null && CanStillGet(progress, decor) ? decor : null;
    }

    /// <summary>Searches all stages for an award. Returns the first one that lies ahead or, if there is none, the last one of the completed stages.</summary>
    /// <param name="getAward">Returns the wanted award of the stage with this index, or null.</param>
    static AwardInfo? FindNext(SeasonPassProgress progress, Func<SeasonPassProgress, int, AwardInfo?> getAward)
    {
        AwardInfo? last = null;
        for (int stage = 0; stage < progress.data.awardsData.awards.Length; stage++)
        {
            last = getAward(progress, stage) ?? last;
            if (last is not null && last.index > progress.lastCompletedStage)
                return last;
        }
        return last;
    }

    /// <summary>Returns the golden award of a stage if the stand may show it and the player doesn't get diamonds instead. Otherwise null.</summary>
    static AwardInfo? GetGoldenStandAward(SeasonPassProgress progress, int stage)
    {
        var golden = progress.data.awardsData.awards[stage].goldenAward;
        if (golden is not { isPerk: false, stand.enabled: true, award.ConfigAward.stackType: StackType.FarmDecor or StackType.CitySlotSkin })
            return null;
        var actual = golden.award.GetActualAward(stage, isGolden: true, out bool compensation);
        return compensation ? null : new(actual, stage, isGolden: true);
    }

    /// <summary>Returns the farm decoration of a stage, or null. If it gives two, prefers one that the player can still get, then the golden one.</summary>
    static AwardInfo? GetAnyFarmDecor(SeasonPassProgress progress, int stage)
    {
        var pack = progress.data.awardsData.awards[stage];
        var golden = pack.goldenAward.isPerk ? null : GetFarmDecor(isGolden: true);
        var free = GetFarmDecor(isGolden: false);
        if (golden is null || free is null)
            return golden ?? free;
        return CanStillGet(progress, golden) || !CanStillGet(progress, free) ? golden : free;

        AwardInfo? GetFarmDecor(bool isGolden) =>
            pack.Get(isGolden).ConfigAward is { stackType: StackType.FarmDecor } decor ? new(decor, stage, isGolden) : null;
    }

    static bool CanStillGet(SeasonPassProgress progress, AwardInfo award) =>
        !progress.IsReceived(award.index, award.isGolden) && !progress.compensatedAwards.Contains((award.index, award.isGolden));
}
