using Corvane.Modules;

namespace Corvane;

// Opening the chest. Drop does everything, for chests that the player has won somewhere. The architecture bureau, where the player buys chests, calls
// DropFixedRewards and DropDecorFromBureau itself, because its response names the decoration.
public partial class SurpriseDecorChest
{
    /// <summary>Returns the fixed stacks, then chooses a decoration and builds it in the town. For a duplicate, first returns the compensation.</summary>
    /// <remarks>
    /// <para>Each enumeration chooses and builds another decoration, so enumerate the result only once.</para>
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

    /// <summary>Chooses a random decoration, and builds it if the player doesn't have it yet.</summary>
    /// <param name="decor">The decoration.</param>
    /// <param name="duplicate">Whether the player already had the decoration.</param>
    /// <returns>The new decoration, which is already built, or the compensation for a duplicate, which the caller must give to the player.</returns>
    public ItemStack DropDecorFromBureau(out CitySurpriseDecorSlotData decor, out bool duplicate)
    {
        decor = DropDecor(out duplicate);
        UpgradeSlot(decor, duplicate, out var exchange);
        return duplicate ? exchange : ItemStack.SurpriseDecor(decor, duplicate: false);
    }

    /// <summary>Chooses a random decoration, but doesn't build it yet: first its rarity, then one of the available decorations with this rarity.</summary>
    public CitySurpriseDecorSlotData DropDecor(out bool duplicate)
    {
        var slotsByRarity = AvailableDecors.ToLookup(slot => slot.SlotData!.rarity);
        if (slotsByRarity.Count == 0)
            throw new AssertionException($"No available surprise decors for chest {(int)itemId}");
        var rarity = SelectRarity([.. slotsByRarity.Select(group => group.Key)]);
        var decors = new OrderedDictionary<CitySurpriseDecorSlotData, bool>();
        foreach (var slot in slotsByRarity[rarity])
            decors.Add(slot.SlotData!, IsBuilt(slot));
        return DropDecor(decors, out duplicate, out _);
    }

    /// <summary>Chooses one of the given rarities at random, by weight.</summary>
    public CitySurpriseDecorSlotData.Rarity SelectRarity(CitySurpriseDecorSlotData.Rarity[] keys) =>
        rarityWeights.Where(row => keys.Contains(row.item)).ToArray().SelectItem();

    /// <summary>Chooses one of the given decorations at random. The more of them the player has built, the more likely is a duplicate.</summary>
    /// <param name="decors">The decorations, and whether the player has already built each of them.</param>
    /// <param name="duplicate">Whether the chosen decoration is already built.</param>
    /// <param name="duplicateChance">The chance of a duplicate, in percent. It doesn't matter if all decorations are built.</param>
    public CitySurpriseDecorSlotData DropDecor(OrderedDictionary<CitySurpriseDecorSlotData, bool> decors, out bool duplicate, out int duplicateChance)
    {
        var built = decors.Where(decor => decor.Value).Select(decor => decor.Key).ToArray();
        var missing = decors.Where(decor => !decor.Value).Select(decor => decor.Key).ToArray();
        duplicateChance = Math.Max(0, Math.Min(built.Length * duplicateChancePerDecor, maxDuplicateChance));
        // Always draws two numbers, so that the player's next random rewards don't depend on the number of built decorations.
        bool isDuplicateDrawn = RNG.Instance.Range(0, 100) < duplicateChance;
        duplicate = isDuplicateDrawn || missing.Length == 0;
        var pool = duplicate ? built : missing;
        return pool[RNG.Instance.Range(0, pool.Length)];
    }

    /// <summary>Builds the decoration, unless it is a duplicate.</summary>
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
        var slot = (PlayerCitySlotSurpriseDecor)PlayerCity.Instance.slots[CityData.Instance.GetFirstSceneId(decor), readOnly: false]!;
        slot.MustBeUnlocked();
        slot.Upgrade();
    }
}
