/*
 * Looks after the player's level, chests and storage size, and turns surplus goods into coins.
 * Level and chest requests have the highest possible simulationPriority. Selling has a negative
 * one and relies on the need counts in context.shared, which the requests of other modules fill in
 * while they check their costs.
 */
namespace Source.Bot;

/// <summary>Raises the player's level, opens chests, enlarges the barn and sells goods.</summary>
public sealed class Inventory_Bot : BotModule<Inventory>
{
    public sealed class LevelUpRequest : BotRequest<Inventory.LevelUpRequest>
    {
        public override int simulationPriority => int.MaxValue;

        /// <summary>
        /// Raises one level per request, so experience for several levels takes several requests.
        /// Without data for the next level, nothing is sent.
        /// </summary>
        protected override Inventory.LevelUpRequest? Setup(CorvaneRequestContext context) =>
            GlobalConfigs.Instance.GetLevelData(InstanceReadonly.level + 1, out var next) && InstanceReadonly.experience >= next.needExp ? new() : null;
    }

    public sealed class OpenChestRequest : BotRequest<Inventory.OpenChestRequest>
    {
        public override int simulationPriority => int.MaxValue;

        protected override Inventory.OpenChestRequest? Setup(CorvaneRequestContext context) =>
            InstanceReadonly.ChestsToOpen.FirstOrDefault() is { } first ? new() { chestData = first } : null;
    }

    public sealed class UpgradeStorage : BotRequest<Inventory.UpgradeStorage>
    {
        protected override Inventory.UpgradeStorage? Setup(CorvaneRequestContext context) =>
            GlobalConfigs.Instance.storage.At(InstanceReadonly.storageLevel + 1) is { cost: { } cost } && context.Enough(cost, priority: 0) ? new() : null;
    }

    /// <summary>Sells goods that no other action needs, if the barn is almost full or the player has hardly any coins.</summary>
    public sealed class SellItems : BotRequest<Inventory.SellItems>, ISimulationTestRequestWithInit<CorvaneRequestContext>
    {
        const int LittleRoom = 6, LittleMoney = 10;

        public override int simulationPriority => -10;

        public void InitSimulationTest(CorvaneRequestContext context) => context.shared.NewSession();

        protected override Inventory.SellItems? Setup(CorvaneRequestContext context)
        {
            // Goes on to sell if either limit is reached. With 95 of 100 places filled, 5 are
            // free, which is below 6, so it sells; with exactly 6 free and 11 coins it doesn't.
            if (InstanceReadonly.storageLimit - InstanceReadonly.storage >= LittleRoom && InstanceReadonly.money > LittleMoney)
                return null;
            (ItemData? item, int amount) best = default;
            foreach (var (data, count) in InstanceReadonly.items)
            {
                if (data is not ItemData item)
                    continue;
                // A negative need count means surplus. With a count of -5 and 8 in stock, 5 are
                // sold; with a count of 3 the result is -3, which the next check rejects because
                // the best amount starts at 0.
                int surplus = Math.Min(-context.shared.GetNeedCount(item.itemId), count);
                if (surplus <= best.amount)
                    continue;
                best = (item, surplus);
                // Materials end the search at once, even if a later item has a larger surplus. For
                // other categories, the largest surplus wins.
                if (item.category is ItemData.Category.Materials or ItemData.Category.RecycleMaterials)
                    break;
            }
            return best.item == null ? null : new() { item = best.item, amount = best.amount };
        }
    }
}
