namespace Corvane.Modules;

// The requests that load ships, shorten their journey, unload them and buy more.
public sealed partial class Cargoport
{
    /// <summary>Loads one of the required items onto a ship. With the last one, the ship leaves.</summary>
    public sealed class AddItemsRequest : Request
    {
        public int shipId;
        public int itemIndex;

        /// <summary>Whether to pay with a ticket instead of the items.</summary>
        public bool useTicket;

        protected override void Process(Cargoport module)
        {
            var ship = module.FindShip(shipId);
            if (itemIndex < 0 || itemIndex >= ship.required.Length)
                Fail($"No item {itemIndex} on {shipId}");
            ref var slot = ref ship.required[itemIndex];
            if (slot.done)
                Fail("The item has already been delivered");

            var info = new TransactionInfo(TransactionSource.CargoPortLoad, shipId);
            Inventory.Instance.Spend(useTicket ? ItemStack.Ticket(Config.Ticket, 1) : slot.item, info);
            Inventory.Instance.Award(ItemStack.Experience(GetExperience(slot.item)), checkStorage: false, info);
            CoreEventBehaviour.TrySimpleDispatch(CoreEventShipDayData.EventType.Fill, slot.item.itemId, 1);
            slot.done = true;
            if (ship.RequiredDone && ship.finishTime.IsNull)
                Sail(ship);
        }

        static void Sail(CargoportShip ship)
        {
            var time = Config.GetRoundTime(Inventory.InstanceReadonly.level);
            ship.finishTime = Timestamp.Now + Duration.Seconds(RNG.Instance.Range(time.minTime.value, time.maxTime.value));
            DispatchServerEvent(new Quests.QuestTriggerEvent(Quests.QuestTrigger.CargoportOrderCompleted));
            AnalyticsEvent.CargoOrderComplete(ship).ServerTrack();
            CoreEventBehaviour.TrySimpleDispatch(CoreEventShipDayData.EventType.Send, ItemId.None, 1);
        }
    }

    /// <summary>Unloads awards from ships that have returned. An empty ship gets its next order.</summary>
    public sealed class GetItemsRequest : Request<Inventory.RewardsResponse>
    {
        public ShipAwardData[]? ships = [];

        public override bool allowOfflineExecution => false;

        protected override void Process(Cargoport module, Inventory.RewardsResponse response)
        {
            if (ships == null)
                Fail("No ships");
            foreach (var choice in ships)
                Unload(module, choice.shipId, choice.items ?? []);
        }

        /// <param name="awards">The indices of the awards to unload.</param>
        static void Unload(Cargoport module, int shipId, int[] awards)
        {
            var ship = module.FindShip(shipId);
            if (ship.finishTime.IsNull || !ship.finishTime.Passed)
                Fail($"The cargo {shipId} hasn't arrived yet");

            ReportToTownWeek(ship, awards);
            foreach (int index in awards)
                TakeAward(ship, shipId, index);
            if (ship.AwardDone)
                module.ships![shipId] = module.GetNextOrder();
        }

        /// <summary>Reports the awards to the town week, with one event for each kind of item.</summary>
        /// <remarks>The indices aren't checked yet. If one is invalid, the request fails afterwards, and the events have no effect.</remarks>
        static void ReportToTownWeek(CargoportShip ship, int[] awards)
        {
            var unloaded = awards.Select(ship.award.At).Where(slot => !slot.done).GroupBy(slot => slot.item.itemId);
            foreach (var same in unloaded.ToArray())
                CoreEventBehaviour.TrySimpleDispatch(CoreEventShipDayData.EventType.Receive, same.Key, same.Count());
        }

        static void TakeAward(CargoportShip ship, int shipId, int index)
        {
            if (index < 0 || index >= ship.award.Length || ship.award[index].done)
                Fail($"Item {index} of {shipId} has already been taken");
            Inventory.Instance.Award(ship.award[index].item, checkStorage: true, new TransactionInfo(TransactionSource.CargoPortReward, shipId));
            ship.award[index].done = true;
        }
    }

    /// <summary>Spends diamonds to end the journey of a ship at once.</summary>
    public sealed class SpeedupShipRequest : SpeedupRequest
    {
        public int shipId;

        protected override void Process(Cargoport module)
        {
            var ship = module.FindShip(shipId);
            if (!SharedUtils.TrySpeedup(ship.finishTime, cash, new TransactionInfo(TransactionSource.CargoPortSpeedup, shipId)))
                Fail("Not enough cash to speed up");
            SpeedupShip(ship);
        }
    }

    /// <summary>Buys the next ship, which gets its first order at once.</summary>
    public sealed class BuyNextShipRequest : Request
    {
        public override bool allowOfflineExecution => false;

        protected override void Process(Cargoport module)
        {
            if (!module.CanBuy)
                Fail("All ships bought");
            var price = module.GetNextShipCost();
            if (!price.GetRequirement().Satisfied())
                Fail("Ship has requirements");
            Inventory.Instance.Spend(price.cost, TransactionSource.CargoPortBuyShip);
            module.shipsBought++;
            module.TryUpdateShips();
        }
    }

    /// <summary>Ends the journey of a ship at once. Does nothing if the ship isn't on a journey.</summary>
    internal static void SpeedupShip(CargoportShip ship)
    {
        // With this margin, the ship counts as returned even on a clock that is some seconds behind.
        if (ship.RequiredDone && ship.finishTime.IsActive)
            ship.finishTime = Timestamp.Now - Duration.Seconds(5);
    }

    CargoportShip FindShip(int shipId)
    {
        var ship = ships?.At(shipId);
        if (ship == null)
            RequestBase.Fail("Invalid portId");
        return ship;
    }
}
