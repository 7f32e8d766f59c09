using Corvane.Modules;

namespace Corvane;

// Chooses the decoration for an opened chest: first its rarity, then one of the available decorations with this rarity. Builds nothing in the town.
public partial class SurpriseDecorChest
{
    /// <summary>Chooses one of the decorations that the player can win now.</summary>
    /// <param name="duplicate">Whether the player has already built the chosen decoration.</param>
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
}
