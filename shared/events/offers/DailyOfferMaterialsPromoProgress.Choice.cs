using Corvane.Modules;

namespace Corvane;

// Chooses the materials of a day: first those that the player lacks for the next town buildings, then random ones.
public partial class DailyOfferMaterialsPromoProgress
{
    /// <summary>Chooses the materials for the current day.</summary>
    public void RegenerateItems()
    {
        Bought = false;
        started = Timestamp.DayStart(GameTime.CurrentDay(Duration.Zero), Duration.Zero);
        var bundle = new OrderedDictionary<ItemId, int>();
        foreach (var item in Data.allowedItems)
            bundle[item.itemId] = 0;
        AddMissing(bundle);
        FillUp(bundle);
        Items.Clear();
        foreach (var (item, count) in bundle)
            if (count > 0)
                Items[item] = count;
    }

    /// <summary>Returns how many of each material the player has, including rewards that wait on ships in the port.</summary>
    public static Dictionary<ItemId, int> GetHavingItems(IEnumerable<ItemData> allowedItems)
    {
        var having = allowedItems.ToDictionary(item => item.itemId, item => Inventory.InstanceReadonly.Count(item.itemId));
        foreach (var stack in Cargoport.InstanceReadonly.GetNotTookAwards())
            if (having.TryGetValue(stack.itemId, out int count))
                having[stack.itemId] = WalletMath.Add(count, stack.amount);
        return having;
    }

    /// <summary>Returns the town buildings whose next level needs materials and is unlocked. Buildings that can be finished soonest come first.</summary>
    public static IEnumerable<PlayerCitySlotBuilding> GetNotBuiltInfrastructuresWithFinishCostAndLevel() => CityData.Instance.AllSlots
        .Select(GetBuilding).OfType<PlayerCitySlotBuilding>()
        .Where(NeedsMaterials)
        .OrderBy(building => building.OrderNearestToComplete);

    static bool NeedsMaterials(PlayerCitySlotBuilding building) =>
        building is { CanUpgrade: true, LevelData: { finishCost.Length: > 0 } next } && Inventory.InstanceReadonly.level >= next.requiredLevel;

    /// <summary>Returns the building on a lot. In a locked district, this is the building that the lot will have when the district is unlocked.</summary>
    static PlayerCitySlot? GetBuilding(CitySlotInstanceData lot)
    {
        if (PlayerCity.InstanceReadonly.IsDistrictUnlocked(lot.DistrictId))
            return PlayerCity.InstanceReadonly.slots.TryGetValue(lot.sceneId, out var known) ? known : null;
        // This slot is only for the calculation. The player's town doesn't store it.
        var slot = PlayerCitySlotCollection.CreateSlot(lot.sceneId, out _);
        if (slot is PlayerCitySlotBuilding { IsBuilt: false })
            slot.BuildInitial(lot.initialLevel);
        return slot;
    }

    /// <summary>Adds the materials that the next buildings need and the player doesn't have.</summary>
    /// <remarks>What the player has counts only once: for the buildings that can be finished soonest.</remarks>
    void AddMissing(OrderedDictionary<ItemId, int> bundle)
    {
        var having = GetHavingItems(Data.allowedItems);
        int left = Data.maxItemsTotalCount;
        foreach (var stack in GetNotBuiltInfrastructuresWithFinishCostAndLevel().SelectMany(building => building.LevelData!.finishCost))
        {
            if (left <= 0)
                return;
            if (!having.TryGetValue(stack.itemId, out int held))
                continue;
            int covered = Math.Min(held, stack.amount);
            having[stack.itemId] -= covered;
            int room = Math.Min(left, Data.maxCountPerItem - bundle[stack.itemId]);
            int added = Math.Min(stack.amount - covered, room);
            bundle[stack.itemId] += added;
            left -= added;
        }
    }

    /// <summary>Adds random materials until the offer contains as many as it should.</summary>
    void FillUp(OrderedDictionary<ItemId, int> bundle)
    {
        int left = Data.maxItemsTotalCount - bundle.Values.Sum();
        List<ItemId> pool = [.. bundle.Keys.Where(item => bundle[item] < Data.maxCountPerItem)];
        while (left > 0 && pool.Count > 0)
        {
            int index = RNG.Instance.To(pool.Count);
            var item = pool[index];
            if (bundle[item] < Data.maxCountPerItem)
            {
                bundle[item]++;
                left--;
            }
            else
            {
                // Removing the item earlier would change how many random numbers are drawn, and thus all later results.
                pool.RemoveAt(index);
            }
        }
    }
}
