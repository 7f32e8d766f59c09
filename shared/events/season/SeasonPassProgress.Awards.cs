using Corvane.Modules;

namespace Corvane;

// The awards of the stages.
public sealed partial class SeasonPassProgress
{
    /// <summary>An award of a stage. If the player already owns the item, the stack contains diamonds instead.</summary>
    public sealed record SearchAwardData(ItemStack stack, int index, bool isGolden);

    public bool IsReceived(int stage, bool isGolden) => (isGolden ? receivedGoldAwardIndexes : receivedAwardIndexes).Contains(stage);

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
        return IsItemAvailable(pack.Get(isGolden).GetActualAward(stage, isGolden));
    }

    /// <summary>Returns what the player gets for an award: the item, or diamonds if the player already owns it or hasn't unlocked it yet.</summary>
    /// <remarks>
    /// Lists of awards and the season's screen show <see cref="SeasonPassAwardData.AwardData.GetActualAward(int, bool)"/> instead: it replaces only
    /// items that the player already owns, because the player may still unlock the others during the season.
    /// </remarks>
    public ItemStack GetFinalAward(SeasonPassAwardData.AwardData award, int stage, bool isGolden) =>
        IsAwardAvailable(stage, isGolden) ? award.GetActualAward(stage, isGolden) : ItemStack.Cash(award.cashCompensation);

    /// <summary>Returns the awards that the player can collect now.</summary>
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
        for (int stage = hasGoldenPass ? lastCompletedStage + 1 : 0; stage < Stages.Length; stage++)
        {
            if (stage > lastCompletedStage)
                yield return Describe(stage, isGolden: false);
            if (!Stages[stage].goldenAward.isPerk)
                yield return Describe(stage, isGolden: true);
        }
    }

    /// <summary>Returns the skins among the awards that the player hasn't received yet.</summary>
    public IEnumerable<CitySlotSkinData> GetNotReceivedSkins() =>
        this.GetNotReceivedAwardsByType(StackType.CitySlotSkin).Select(award => award.stack.citySlotSkin!);

    internal void ReceiveAward(SeasonPassAwardData.AwardPack pack, int stage, bool isGolden)
    {
        ReceiveSimpleAward(pack.Get(isGolden), stage, isGolden);
        (isGolden ? receivedGoldAwardIndexes : receivedAwardIndexes).Add(stage);
    }

    /// <summary>Returns a stage's award as it is shown to the player before it is collected.</summary>
    internal SearchAwardData Describe(int stage, bool isGolden) =>
        new(Stages[stage].Get(isGolden).GetActualAward(stage, isGolden), stage, isGolden);

    void ReceiveSimpleAward(SeasonPassAwardData.AwardData award, int stage, bool isGolden)
    {
        var actual = award.GetActualAward(stage, isGolden, out bool compensation);
        var final = GetFinalAward(award, stage, isGolden);
        if (compensation)
            compensatedAwards.Add((stage, isGolden));
        Inventory.Instance.Award(final, checkStorage: false,
            new(TransactionSource.SeasonPassProgressReward, actual.itemId, stage, isGolden ? "golden" : "normal"));
    }
}
