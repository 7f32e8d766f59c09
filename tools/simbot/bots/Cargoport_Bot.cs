/*
 * Decides, one request at a time, which cargo to load, which finished ship to unload and when to
 * buy another ship. Each Setup reads the port's state and returns a request, or null if there is
 * nothing to do. Loading starts only when some award from the pools is useful, and the urgency of
 * that award carries over to the cargo it costs. Unloading has a lower simulationPriority than
 * loading, 10 against 20.
 */
namespace Source.Bot;

/// <summary>Loads ships, to get goods that other actions need.</summary>
public sealed class Cargoport_Bot : BotModule<Cargoport>
{
    public sealed class AddItemsRequest : BotRequest<Cargoport.AddItemsRequest>
    {
        public override int simulationPriority => 20;

        protected override Cargoport.AddItemsRequest? Setup(CorvaneRequestContext context)
        {
            if (InstanceReadonly.ships is not { } ships
                || !context.shared.IsUseful(CargoportConfig.Instance.awardPools.SelectMany(pool => pool.awards), out int priority))
                return null;
            for (int i = 0; i < ships.Length; i++)
            {
                // Skips empty places as well as ships that already have a finish time, so cargo
                // goes only to ships still being loaded.
                if (ships[i] is not { finishTime.IsNull: true } ship)
                    continue;
                // The search also has a side effect: context.Enough remembers missing cargo with
                // this priority. If the awards are useful at priority 5, the missing cargo is
                // wanted at 15. The search stops at the first cargo in stock, so later ones aren't
                // checked in this call.
                int index = Array.FindIndex(ship.required, cargo => !cargo.done && context.Enough(cargo.item, priority + 10));
                if (index < 0)
                    continue;
                context.shared.MarkItemsAsStarted(ship.award.Select(award => award.item), priority: 0);
                return new() { shipId = i, itemIndex = index };
            }
            return null;
        }
    }

    public sealed class GetItemsRequest : BotRequest<Cargoport.GetItemsRequest>
    {
        public override int simulationPriority => 10;

        protected override Cargoport.GetItemsRequest? Setup(CorvaneRequestContext context)
        {
            var unloaded = new List<Cargoport.ShipAwardData>();
            int count = 0;
            for (int i = 0; i < InstanceReadonly.ships?.Length; i++)
            {
                if (InstanceReadonly.ships[i] is not { finishTime: { IsNull: false, Passed: true } } ship)
                    continue;
                var indices = new List<int>();
                for (int index = 0; index < ship.award.Length; index++)
                {
                    var award = ship.award[index];
                    // The count runs across all ships, because one request unloads them together.
                    // After an award of 3, an award of 4 is tested as 7. An award that doesn't fit
                    // adds nothing, so a smaller one after it can still be taken.
                    if (award.done || !context.shared.inventory.EnoughStorageLimit(count + award.item.amount))
                        continue;
                    count += award.item.amount;
                    indices.Add(index);
                }
                if (indices.Count > 0)
                    unloaded.Add(new() { shipId = i, items = [.. indices] });
            }
            return unloaded.Count == 0 ? null : new() { ships = [.. unloaded] };
        }
    }

    public sealed class BuyNextShipRequest : BotRequest<Cargoport.BuyNextShipRequest>
    {
        protected override Cargoport.BuyNextShipRequest? Setup(CorvaneRequestContext context)
        {
            var next = InstanceReadonly.GetNextShipCost();
            return InstanceReadonly.CanBuy && next.GetRequirement().Satisfied() && context.Enough(next.cost, priority: 0) ? new() : null;
        }
    }
}
