using Corvane.Modules;

namespace Corvane;

/// <summary>The bureau's chest: some stacks, and a decoration for the city, which is built at once.</summary>
public class SurpriseDecorChest : DropTable
{
    public class SurpriseDecorDropTableItem : WeightedItem<CitySurpriseDecorSlotData.Rarity>;

    public Icon closedView = new();
    public Icon openedView = new();
    public SurpriseDecorDropTableItem[] rarityWeights = [];

    /// <summary>Percent for each decoration of the rarity that the player has already built.</summary>
    public int duplicateChancePerDecor;

    /// <summary>Percent.</summary>
    public int maxDuplicateChance;

    public ItemStack[] fixedRewards = [];
    public ItemStack cost;

    /// <summary>Decorations stand in the city and are never counted.</summary>
    public override IEnumerable<ItemStack> PossibleReward => [];

    public IEnumerable<CitySurpriseDecorSlotData.Rarity> RarityKeys => rarityWeights.Select(row => row.item);

    /// <summary>Places of the decorations that the player may win now, built or not.</summary>
    public IEnumerable<CitySurpriseDecorInstanceData> AvailableDecors =>
        from place in CityData.Instance.AllSlots.OfType<CitySurpriseDecorInstanceData>()
        let decor = place.SlotData
        where decor is { levels.Length: > 0 } && RarityKeys.Contains(decor.rarity)
            && !Requirement.District(place.DistrictId)
            && !place.GetRequirement(decor.levels.Length - 1)
        select place;

    public bool CanDropDecor => AvailableDecors.Any();

    public override bool CanOpen => CanDropDecor;

    public bool ContainsNotBuiltDecors => AvailableDecors.Any(place => !IsBuilt(place));

    /// <remarks>The decoration is drawn and built when the sequence gets there, each time that it is walked.</remarks>
    public override IEnumerable<ItemStack> Drop()
    {
        foreach (var reward in DropFixedRewards())
            yield return reward;

        var decor = DropDecor(out bool duplicate);
        UpgradeSlot(decor, duplicate, out var exchange);
        if (duplicate)
            yield return exchange;
        yield return ItemStack.SurpriseDecor(decor, duplicate);
    }

    public IEnumerable<ItemStack> DropFixedRewards() => SharedUtils.IsEmpty(fixedRewards) ? [] : fixedRewards;

    /// <summary>Draws a decoration and changes nothing.</summary>
    public CitySurpriseDecorSlotData DropDecor(out bool duplicate)
    {
        var available = AvailableDecors.ToArray();
        if (available.Length == 0)
            throw new AssertionException($"No available surprise decors for chest {(int)itemId}");

        var byRarity = available.ToLookup(place => place.SlotData!.rarity);
        var rarity = SelectRarity([.. byRarity.Select(group => group.Key)]);
        var built = new OrderedDictionary<CitySurpriseDecorSlotData, bool>();
        foreach (var place in byRarity[rarity])
            built.Add(place.SlotData!, IsBuilt(place));
        return DropDecor(built, out duplicate, out _);
    }

    /// <summary>By weight, among the rarities that have something to give.</summary>
    public CitySurpriseDecorSlotData.Rarity SelectRarity(CitySurpriseDecorSlotData.Rarity[] keys)
    {
        int sumWeight = 0;
        return rarityWeights.Where(row => keys.Contains(row.item)).ToArray().SelectItem(ref sumWeight);
    }

    /// <summary>Picks one of the decorations, each of which is built or not.</summary>
    public CitySurpriseDecorSlotData DropDecor(OrderedDictionary<CitySurpriseDecorSlotData, bool> decors, out bool duplicate, out int duplicateChance)
    {
        var rng = RNG.Instance;
        var built = decors.Where(decor => decor.Value).Select(decor => decor.Key).ToArray();
        var missing = decors.Where(decor => !decor.Value).Select(decor => decor.Key).ToArray();
        duplicateChance = Math.Max(0, Math.Min(built.Length * duplicateChancePerDecor, maxDuplicateChance));
        duplicate = rng.Range(0, 100) < duplicateChance || missing.Length == 0;
        var pool = duplicate ? built : missing;
        return pool[rng.Range(0, pool.Length)];
    }

    /// <summary>Builds a new decoration; a duplicate is paid for instead.</summary>
    public static void UpgradeSlot(CitySurpriseDecorSlotData decor, bool duplicate, out ItemStack exchange)
    {
        exchange = duplicate ? ArchitectureBureauData.Instance.GetExchange(decor.rarity) : ItemStack.None;
        if (duplicate)
            return;
        var slot = (PlayerCitySlotSurpriseDecor)PlayerCity.Instance.slots[CityData.Instance.GetFirstSceneId(decor), readOnly: false]!;
        slot.MustBeUnlocked();
        slot.Upgrade();
    }

    /// <summary>Draws and builds a decoration.</summary>
    /// <returns>What to show the player: the decoration, or what a duplicate pays.</returns>
    public ItemStack DropDecorFromBureau(out CitySurpriseDecorSlotData decor, out bool duplicate)
    {
        decor = DropDecor(out duplicate);
        UpgradeSlot(decor, duplicate, out var exchange);
        return duplicate ? exchange : ItemStack.SurpriseDecor(decor, duplicate: false);
    }

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (rarityWeights.Length == 0)
            result.LogError("Не задан вес редкости декора", Validation.Flags.Default);
        else if (rarityWeights.Any(row => row.weight < 1))
            result.LogError("Вес редкости декора должен быть больше нуля", Validation.Flags.Default);
    }

    static bool IsBuilt(CitySurpriseDecorInstanceData place) =>
        PlayerCity.InstanceReadonly.slots[place.sceneId] is PlayerCitySlotSurpriseDecor slot && slot.IsBuilt;
}
