using Corvane.Modules;

namespace Corvane;

// Opens the chest: returns the fixed stacks, and builds the decoration that SurpriseDecorChest.Choice.cs chooses. There are two ways:
// - Chests that the player has won somewhere are opened with Drop, like all others.
// - The architecture bureau, where the player buys chests, calls DropFixedRewards and DropDecorFromBureau, because its response names the decoration.
//   During the bureau's tutorial, the decoration is fixed, so Build replaces DropDecorFromBureau.
public partial class SurpriseDecorChest
{
    /// <summary>Opens the chest: returns the fixed stacks, then chooses a decoration, builds it in the town and returns it.</summary>
    /// <remarks>
    /// <para>For a duplicate, builds nothing, and returns the compensation before the decoration.</para>
    /// <para>Each enumeration opens the chest again, so enumerate the result only once.</para>
    /// <para>The decoration is chosen only after the caller has handled the fixed stacks. If one of them is a chest, the caller may open it
    /// first, and client and server must draw their random numbers in the same order.</para>
    /// </remarks>
    public override IEnumerable<ItemStack> Drop()
    {
        foreach (var reward in DropFixedRewards())
            yield return reward;

        yield return DropDecorFromBureau(out var decor, out bool duplicate);
        // The wallet ignores this stack. It tells the client which decoration to show.
        if (duplicate)
            yield return ItemStack.SurpriseDecor(decor, duplicate: true);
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

    /// <summary>Builds a new decoration in the town, or returns the compensation for a duplicate.</summary>
    /// <param name="exchange">The compensation, which the caller must give to the player. Empty for a new decoration.</param>
    public static void UpgradeSlot(CitySurpriseDecorSlotData decor, bool duplicate, out ItemStack exchange)
    {
        exchange = ItemStack.None;
        if (duplicate)
            exchange = ArchitectureBureauData.Instance.GetExchange(decor.rarity);
        else
            Build(decor);
    }

    /// <summary>Builds a decoration in the town. Fails the request if it already has all its levels, or if the player can't have it yet.</summary>
    public static void Build(CitySurpriseDecorSlotData decor)
    {
        var slot = (PlayerCitySlotSurpriseDecor)PlayerCity.Instance.slots[CityData.Instance.GetFirstSceneId(decor), readOnly: false]!;
        slot.MustBeUnlocked();
        slot.Upgrade();
    }
}
