using AwardInfo = Corvane.SeasonPassProgress.SearchAwardData;

namespace Corvane;

/// <summary>Methods that search the awards of a season.</summary>
public static partial class SeasonPassProgressExtension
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
}
