using Corvane.Modules;

namespace Corvane;

// Gives the player the award of a completed stage, or diamonds instead of it. There are two reasons for diamonds:
// - The player already owns the item, for example a skin. AwardData.GetActualAward then returns diamonds, and screens show them from the beginning.
// - The player's level is too low to use the item, for example an ingredient of later recipes. Screens show the item, and the player can wait for the
//   level. But if the player collects the award before, or the season ends, GetFinalAward returns diamonds.
// Stages can also have a perk as their golden award. Perks aren't given here, because TryAwardPerks activates them automatically.
public sealed partial class SeasonPassProgress
{
    /// <summary>Returns whether the player's level is high enough to use an item.</summary>
    public bool IsItemAvailable(ItemStack stack)
    {
        // Materials from the sorting yard are useful even before it opens, for example to enlarge the barn.
        if (stack.stackType == StackType.Currency || ItemsMap.Instance.GetSource(stack.itemId) == ItemSource.Blast)
            return true;
        int level = Inventory.InstanceReadonly.level;
        if (level >= ItemsMap.Instance.GetLevel(stack.itemId))
            return true;
        // Ships may bring an item before the player can produce it.
        return ItemsMap.Instance.ComesByShip(stack.itemId) && level >= CargoportConfig.Instance.Level;
    }

    /// <summary>Returns whether the player can already use the award of a stage. That is always true for perks, and for diamonds instead of an item.</summary>
    public bool IsAwardAvailable(int stage, bool isGolden)
    {
        if (Stages.ElementAtOrDefault(stage) is not { } pack)
            return false;
        bool isPerk = isGolden && pack.goldenAward.isPerk;
        return isPerk || IsItemAvailable(pack.Get(isGolden).GetActualAward(stage, isGolden));
    }

    /// <summary>Returns what the player gets when collecting an award now: the item, or diamonds for one of the two reasons above.</summary>
    /// <param name="award">The award that the other two parameters identify. It can't be a perk.</param>
    /// <param name="stage">The index of the stage.</param>
    /// <param name="isGolden">Whether this is the golden award of the stage.</param>
    public ItemStack GetFinalAward(SeasonPassAwardData.AwardData award, int stage, bool isGolden) =>
        IsAwardAvailable(stage, isGolden) ? award.GetActualAward(stage, isGolden) : ItemStack.Cash(award.cashCompensation);

    /// <summary>Gives the player an award of a stage, and marks it as received. The caller must check whether the player may have it.</summary>
    internal void ReceiveAward(SeasonPassAwardData.AwardPack pack, int stage, bool isGolden)
    {
        ReceiveSimpleAward(pack.Get(isGolden), stage, isGolden);
        // Must come last: for a received award, GetActualAward no longer checks whether the player owns the item.
        GetReceived(isGolden).Add(stage);
    }

    /// <summary>Gives the player a simple award, which is any award except a perk. The award doesn't count as received yet.</summary>
    void ReceiveSimpleAward(SeasonPassAwardData.AwardData award, int stage, bool isGolden)
    {
        var actual = award.GetActualAward(stage, isGolden, out bool isOwned);
        var final = GetFinalAward(award, stage, isGolden);
        // Without this entry, screens would show the item again as soon as the award counts as received.
        if (isOwned)
            compensatedAwards.Add((stage, isGolden));
        // If the player's level is too low for the item, analytics still record the item, not the diamonds.
        Inventory.Instance.Award(final, checkStorage: false,
            new(TransactionSource.SeasonPassProgressReward, actual.itemId, stage, isGolden ? "golden" : "normal"));
    }
}
