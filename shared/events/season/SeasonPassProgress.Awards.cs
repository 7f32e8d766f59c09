using Corvane.Modules;

namespace Corvane;

// The awards of the stages: a normal one and, for players with the golden pass, a golden one. An award has up to three forms:
// - The configured award is what the season offers.
// - The actual award is what screens show: diamonds, if the player already owns the configured item.
// - The final award is what the player gets in the end: also diamonds if the player still hasn't unlocked the item.
public sealed partial class SeasonPassProgress
{
    /// <summary>The actual award of a stage.</summary>
    public sealed record SearchAwardData(ItemStack stack, int index, bool isGolden);

    public bool IsReceived(int stage, bool isGolden) => GetReceived(isGolden).Contains(stage);

    /// <summary>Returns whether the player has already unlocked an item and can use it.</summary>
    public bool IsItemAvailable(ItemStack stack)
    {
        if (stack.stackType == StackType.Currency || ItemsMap.Instance.GetSource(stack.itemId) == ItemSource.Blast)
            return true;
        int level = Inventory.InstanceReadonly.level;
        if (level >= ItemsMap.Instance.GetLevel(stack.itemId))
            return true;
        // Ships may bring an item before the player can produce it.
        return ItemsMap.Instance.ComesByShip(stack.itemId) && level >= CargoportConfig.Instance.Level;
    }

    /// <summary>Returns whether the player can already use the award of a stage. Perks can always be used.</summary>
    public bool IsAwardAvailable(int stage, bool isGolden)
    {
        if (Stages.ElementAtOrDefault(stage) is not { } pack)
            return false;
        if (isGolden && pack.goldenAward.isPerk)
            return true;
        // For an item that the player already owns, the actual award is diamonds, which can always be used.
        return IsItemAvailable(pack.Get(isGolden).GetActualAward(stage, isGolden));
    }

    /// <summary>Returns what the player gets for an award: the item, or diamonds if the player already owns it or hasn't unlocked it yet.</summary>
    public ItemStack GetFinalAward(SeasonPassAwardData.AwardData award, int stage, bool isGolden) =>
        IsAwardAvailable(stage, isGolden) ? award.GetActualAward(stage, isGolden) : ItemStack.Cash(award.cashCompensation);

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

    /// <summary>Returns the awards that the player can't collect yet: those of later stages and, without the golden pass, all golden ones.</summary>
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

    /// <summary>Gives the player an award of a stage, and marks it as received.</summary>
    internal void ReceiveAward(SeasonPassAwardData.AwardPack pack, int stage, bool isGolden)
    {
        ReceiveSimpleAward(pack.Get(isGolden), stage, isGolden);
        GetReceived(isGolden).Add(stage);
    }

    /// <summary>Returns a stage's award as it is shown to the player before it is collected.</summary>
    internal SearchAwardData Describe(int stage, bool isGolden) =>
        new(Stages[stage].Get(isGolden).GetActualAward(stage, isGolden), stage, isGolden);

    void ReceiveSimpleAward(SeasonPassAwardData.AwardData award, int stage, bool isGolden)
    {
        var actual = award.GetActualAward(stage, isGolden, out bool isOwned);
        var final = GetFinalAward(award, stage, isGolden);
        // Without this entry, screens would show the item again as soon as the award counts as received.
        if (isOwned)
            compensatedAwards.Add((stage, isGolden));
        Inventory.Instance.Award(final, checkStorage: false,
            new(TransactionSource.SeasonPassProgressReward, actual.itemId, stage, isGolden ? "golden" : "normal"));
    }

    OrderedHashSet<int> GetReceived(bool isGolden) => isGolden ? receivedGoldAwardIndexes : receivedAwardIndexes;
}
