using Corvane.Modules;

namespace Corvane;

// Opens the chest. Drop does all of it, as for other chests. The architecture bureau, where the player buys chests, uses the other methods instead,
// because its response names the decoration.
public partial class SurpriseDecorChest
{
    /// <summary>Opens the chest: returns the fixed stacks, then builds a decoration in the town and returns it.</summary>
    /// <remarks>
    /// <para>For a duplicate, builds nothing, and returns the compensation before the decoration.</para>
    /// <para>Each enumeration opens the chest again, so enumerate the result only once, and to its end.</para>
    /// <para>The decoration is chosen only after the caller has handled the fixed stacks. If one of them is a chest, the caller may open it
    /// first, and client and server must draw their random numbers in the same order.</para>
    /// </remarks>
    public override IEnumerable<ItemStack> Drop()
    {
        foreach (var reward in DropFixedRewards())
            yield return reward;

        var decor = DropDecor(out bool duplicate);
        UpgradeSlot(decor, duplicate, out var exchange);
        if (duplicate)
            yield return exchange;
        // The wallet doesn't store decorations. This stack tells the client which one to show.
        yield return ItemStack.SurpriseDecor(decor, duplicate);
    }

    /// <summary>Returns the fixed stacks, or nothing if all of them are empty.</summary>
    public IEnumerable<ItemStack> DropFixedRewards() => SharedUtils.IsEmpty(fixedRewards) ? [] : fixedRewards;

    /// <summary>Chooses a decoration, and builds it if the player doesn't have it yet.</summary>
    /// <param name="decor">The decoration that was chosen.</param>
    /// <param name="duplicate">Whether the player already had the decoration.</param>
    /// <returns>The new decoration, which is already built, or the compensation for a duplicate, which the caller must give to the player.</returns>
    public ItemStack DropDecorFromBureau(out CitySurpriseDecorSlotData decor, out bool duplicate)
    {
        decor = DropDecor(out duplicate);
        UpgradeSlot(decor, duplicate, out var exchange);
        return duplicate ? exchange : ItemStack.SurpriseDecor(decor, duplicate: false);
    }

    /// <summary>Builds a decoration in the town, unless the player already had it.</summary>
    /// <param name="decor">The decoration.</param>
    /// <param name="duplicate">Whether the player already had the decoration.</param>
    /// <param name="exchange">The compensation for a duplicate, which the caller must give to the player. Empty for a new decoration.</param>
    public static void UpgradeSlot(CitySurpriseDecorSlotData decor, bool duplicate, out ItemStack exchange)
    {
        exchange = duplicate ? ArchitectureBureauData.Instance.GetExchange(decor.rarity) : ItemStack.None;
        if (!duplicate)
            Build(decor);
    }

    /// <summary>Builds a decoration in the town. Fails the request if it already has all its levels, or if the player can't have it yet.</summary>
    public static void Build(CitySurpriseDecorSlotData decor)
    {
        var sceneId = CityData.Instance.GetFirstSceneId(decor);
        var slot = (PlayerCitySlotSurpriseDecor)PlayerCity.Instance.slots[sceneId, readOnly: false]!;
        slot.MustBeUnlocked();
        slot.Upgrade();
    }
}
