namespace Corvane;

// The awards of the stages: a normal one and, for players with the golden pass, a golden one. Here, "available" awards are those that the player can
// collect now, and "locked" ones those that the player can't collect yet. SeasonPassProgress.Compensation.cs determines what the player gets for them.
public sealed partial class SeasonPassProgress
{
    /// <summary>An award of the season.</summary>
    /// <param name="stack">The award as screens show it: the item, or diamonds if the player already owns it.</param>
    /// <param name="index">The index of the stage.</param>
    /// <param name="isGolden">Whether it is the golden award of the stage.</param>
    public sealed record SearchAwardData(ItemStack stack, int index, bool isGolden);

    /// <summary>Returns whether the player has collected an award. Perks count as received as soon as they are active.</summary>
    public bool IsReceived(int stage, bool isGolden) => GetReceived(isGolden).Contains(stage);

    /// <summary>Returns whether there are awards of completed stages that the player hasn't received. Doesn't check the golden pass.</summary>
    /// <param name="isGolden">Whether to check the golden awards instead of the normal ones.</param>
    /// <remarks>
    /// Only awards of completed stages can be received, so their number is enough. <see cref="lastCompletedStage"/> is an index: if it is 2, there are three.
    /// </remarks>
    public bool IsAnyAwardLeft(bool isGolden) => GetReceived(isGolden).Count <= lastCompletedStage;

    /// <summary>Returns the awards that the player can collect now. Leaves out perks, which become active automatically.</summary>
    public IEnumerable<SearchAwardData> GetAvailableAwards()
    {
        for (int stage = 0; stage <= lastCompletedStage && stage < Stages.Length; stage++)
        {
            if (!IsReceived(stage, isGolden: false))
                yield return Describe(stage, isGolden: false);
            if (HasGoldenPass && !IsReceived(stage, isGolden: true) && !Stages[stage].goldenAward.isPerk)
                yield return Describe(stage, isGolden: true);
        }
    }

    /// <summary>Returns awards that can't be collected yet: those of later stages and, without the golden pass, all golden ones. Leaves out perks.</summary>
    public IEnumerable<SearchAwardData> GetLockedAwards()
    {
        bool hasGoldenPass = HasGoldenPass;
        for (int stage = 0; stage < Stages.Length; stage++)
        {
            bool isAhead = stage > lastCompletedStage;
            if (isAhead)
                yield return Describe(stage, isGolden: false);
            if ((isAhead || !hasGoldenPass) && !Stages[stage].goldenAward.isPerk)
                yield return Describe(stage, isGolden: true);
        }
    }

    /// <summary>Returns the skins among the awards that the player hasn't received yet.</summary>
    public IEnumerable<CitySlotSkinData> GetNotReceivedSkins() =>
        this.GetNotReceivedAwardsByType(StackType.CitySlotSkin).Select(award => award.stack.citySlotSkin!);

    internal SearchAwardData Describe(int stage, bool isGolden) =>
        new(Stages[stage].Get(isGolden).GetActualAward(stage, isGolden), stage, isGolden);

    OrderedHashSet<int> GetReceived(bool isGolden) => isGolden ? receivedGoldAwardIndexes : receivedAwardIndexes;
}
