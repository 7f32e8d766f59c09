using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Trades for the simulated player <see cref="SimulatedPlayer"/>: completes orders, loads ships, sends planes, and uses the market.</summary>
/// <remarks>Each public method returns the next request, or null if there is nothing to do.</remarks>
/// <param name="wants">Returns the items that the player needs but doesn't have, with their amounts.</param>
sealed class SimulatedPlayerTrade(Func<Dictionary<ItemId, int>> wants)
{
    /// <summary>How many of each building material to keep. That is enough for any building, and more would only fill the barn.</summary>
    const int Reserve = 30;

    /// <summary>The largest stack that the player never sells. For building materials, <see cref="Reserve"/> is the limit.</summary>
    const int SmallStack = 3;

    /// <summary>The player sells items as soon as there are no more coins than this.</summary>
    const int FewCoins = 20;

    static Inventory Wallet => Inventory.InstanceReadonly;

    public RequestBase? HandInOrder()
    {
        var board = Orderboard.InstanceReadonly;
        int ready = Array.FindIndex(board.orders, order => order is { IsCooldown: false, CanComplete: true } && SimulatedPlayerTales.CanSpare(order.required));
        return ready >= 0 && board.collectTime.Passed ? new Orderboard.CollectOrderRequest { orderId = ready } : null;
    }

    /// <summary>Returns the request that removes an order older than a day.</summary>
    public RequestBase? ThrowAwayOrder()
    {
        var board = Orderboard.InstanceReadonly;
        int old = Array.FindIndex(board.orders, order => order != null && order.generated.TimePassed > Duration.Days(1));
        return old >= 0 && board.CanRemove ? new Orderboard.RemoveOrderRequest { orderId = old } : null;
    }

    public RequestBase? ServePort()
    {
        var ships = Cargoport.InstanceReadonly.ships ?? [];
        for (int i = 0; i < ships.Length; i++)
        {
            if (ships[i] is not { } ship)
                continue;
            int waiting = Array.FindIndex(ship.award, slot => !slot.done);
            if (ship.IsFinish && waiting >= 0 && Wallet.EnoughStorageLimit(ship.award[waiting].item))
                return new Cargoport.GetItemsRequest { ships = [new() { shipId = i, items = [waiting] }] };
            int loadable = Array.FindIndex(ship.required, slot => !slot.done && Wallet.Enough(slot.item));
            if (loadable >= 0 && ship.finishTime.IsNull)
                return new Cargoport.AddItemsRequest { shipId = i, itemIndex = loadable };
        }
        return null;
    }

    public RequestBase? ServePier()
    {
        var pier = Hydroplanes.InstanceReadonly;
        for (int i = 0; i < pier.CurrentPlaneCount; i++)
        {
            var plane = pier.planes![i]!;
            int waiting = Array.FindIndex(plane.award ?? [], slot => !slot.done);
            // A plane that is back always has cargo left. Otherwise, it could never fly again.
            if (plane.IsFinishFly && Wallet.EnoughStorageLimit(plane.award![waiting].FullAward))
                return new Hydroplanes.GetItemsRequest { planeId = i, slotIndex = waiting };
            var island = HydroplaneData.Instance.islands.Select(island => island.ToVariant()!)
                .FirstOrDefault(island => pier.IsIslandReady(island) && Wallet.Enough(island.flyCost));
            if (plane.IsReadyToFly && island != null)
                return new Hydroplanes.SendPlaneRequest { planeId = i, itemId = island.itemId };
        }
        return null;
    }

    public RequestBase? ServeBureau()
    {
        var bureau = ArchitectureBureau.InstanceReadonly;
        if (bureau.CanComplete)
            return new ArchitectureBureau.CompleteOrder();
        return bureau.NeedValidate ? new ArchitectureBureau.Update() : null;
    }

    /// <summary>Returns the request that buys a needed item at the market, or refreshes the offers if that is due.</summary>
    public RequestBase? Buy()
    {
        var market = Market.InstanceReadonly;
        if (market.CanUpdate)
            return new Market.UpdateOffers();
        var missing = wants();
        int offer = Array.FindIndex(market.slots ?? [], offer => offer != null && CanAfford(offer) && IsNeeded(offer.reward[0]));
        return offer >= 0 ? new Market.BuyOffer { index = offer } : null;

        bool IsNeeded(ItemStack item) => IsMaterial(item) ? Wallet.Count(item.itemId) < Reserve : missing.ContainsKey(item.itemId);
    }

    /// <summary>Returns the request that sells half of the largest unneeded stack. Null unless the barn is nearly full or coins are running out.</summary>
    public RequestBase? MakeRoom()
    {
        bool isNearlyFull = Wallet.storage >= Wallet.storageLimit * 9 / 10;
        if (!isNearlyFull && Wallet.money > FewCoins)
            return null;
        var required = SimulatedPlayerFarm.Required.Select(stack => stack.itemId).ToHashSet();
        var largest = Wallet.GetItems<ItemData>()
            .Where(stack => stack.amount > (IsMaterial(stack) ? Reserve : SmallStack) && !required.Contains(stack.itemId))
            .OrderByDescending(stack => stack.amount).FirstOrDefault();
        return largest.exists ? new Inventory.SellItems { item = largest.item, amount = largest.amount / 2 } : null;
    }

    /// <summary>Returns whether the barn has room for an offer, and the player can pay for it with less than half of the coins.</summary>
    static bool CanAfford(MarketOffer offer)
    {
        if (offer.type == MarketGeneratorType.Special)
            return false; // Special offers cost diamonds, which the player never spends.
        return Wallet.money > offer.cost[0].amount * 2 && Wallet.Enough(offer.cost) && Wallet.EnoughStorageLimit(offer.reward);
    }

    static bool IsMaterial(ItemStack stack) => stack.item?.category is ItemData.Category.Materials or ItemData.Category.RecycleMaterials;
}
