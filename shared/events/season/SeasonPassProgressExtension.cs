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

    public static IEnumerable<AwardInfo> GetNotReceivedAwardsByType(this SeasonPassProgress progress, StackType awardType) =>
        progress.GetAwardsByType(awardType, isNotReceived: true);

    /// <summary>Returns all awards that give a certain kind of stack. "Available" means that the season offers them, even if the player has them.</summary>
    public static IEnumerable<AwardInfo> GetAvailableAwardsByType(this SeasonPassProgress progress, StackType awardType) =>
        progress.GetAwardsByType(awardType, isNotReceived: false);

    /// <summary>Returns the first award with the same item as the stack, in any amount. Null if there is none.</summary>
    public static AwardInfo? GetAvailableAward(this SeasonPassProgress progress, ItemStack stack) =>
        progress.GetAvailableAwardsByType(stack.stackType).FirstOrDefault(award => award.stack == stack); // Doesn't compare the amounts.

    /// <summary>Returns the award for the display stand on the season's screen: an important golden award or a farm decoration. Null if none is left.</summary>
    public static AwardInfo? GetStandAward(this SeasonPassProgress progress)
    {
        var stages = Enumerable.Range(0, progress.data.awardsData.awards.Length);
        AwardInfo[] golden = [.. stages.Select(stage => GetGoldenStandAward(progress, stage)).OfType<AwardInfo>()];
        if (Array.Find(golden, IsAhead) is { } nextGolden)
            return nextGolden;

        // The player has completed the stages of all important golden awards, but may not have collected the last one.
        // A farm decoration of a later stage takes precedence over it.
        var lastGolden = golden.LastOrDefault();
        AwardInfo[] decors = [.. stages.Select(stage => GetAnyFarmDecor(progress, stage)).OfType<AwardInfo>()];
        var decor = Array.Find(decors, IsAhead) ?? decors.LastOrDefault();
        bool isDecorLater = decor?.index > lastGolden?.index;
        if (lastGolden is not null && !isDecorLater && CanStillGet(progress, lastGolden))
            return lastGolden;
        return decor is not null && CanStillGet(progress, decor) ? decor : null;

        bool IsAhead(AwardInfo award) => award.index > progress.lastCompletedStage;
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
