namespace Corvane.Modules;

public sealed partial class Inventory
{
    /// <summary>Buys what the player lacks, for cash or for tickets.</summary>
    public sealed class Buy : Request
    {
        public ItemStack[] stacks = [];

        /// <summary>The screen on which the player bought.</summary>
        public LocationType location;

        public bool useTicket;

        protected override void Process(Inventory inventory)
        {
            if (stacks == null || stacks.Any(stack => stack.amount < 1))
                Fail("Nothing to buy");

            var info = GetInfo();
            if (useTicket)
                BuyForTickets(inventory, info);
            else
                BuyForCash(inventory, info);
        }

        void BuyForCash(Inventory inventory, TransactionInfo info)
        {
            int cost = SharedUtils.GetCashCost(stacks);
            if (cost == SharedUtils.NotForSale)
                Fail("Not for sale");
            inventory.SpendCash(cost, info);
            inventory.Award(stacks, checkStorage: false, info);
        }

        /// <summary>Whatever has no price in tickets is neither paid nor given.</summary>
        void BuyForTickets(Inventory inventory, TransactionInfo info)
        {
            foreach (var stack in stacks)
            {
                var cost = SharedUtils.GetTicketCost(stack);
                if (!cost.exists)
                    continue;
                inventory.Spend(cost, info);
                inventory.Award(stack, info);
            }
        }

        /// <summary>The first stack that belongs to an event decides what analytics learn about it.</summary>
        TransactionInfo GetInfo()
        {
            string? details = null;
            var place = location;
            foreach (var stack in stacks)
            {
                if (stack.IsCurrency(CurrencyType.ExpeditionEnergy))
                {
                    details = PurchaseDetails.ExpeditionShop();
                    place = LocationType.Expedition;
                    break;
                }
                if (stack.stackType == StackType.EventCostItem && (details = PurchaseDetails.EventLives(stack)) != null)
                    break;
            }
            var source = useTicket ? TransactionSource.ResourceBuyForTicket : TransactionSource.ResourceBuyForCash;
            return new TransactionInfo(source, customLocation: place, details: details) { dailyBuy = !useTicket };
        }
    }
}
