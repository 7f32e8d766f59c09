namespace Corvane.Modules;

public sealed partial class Inventory
{
    /// <summary>Buys items or currencies that the player lacks, for diamonds or tickets.</summary>
    public sealed class Buy : Request
    {
        public ItemStack[] stacks = [];

        /// <summary>The place in the game where the player buys the stacks.</summary>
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
                Fail($"Not for sale: {string.Join(", ", stacks)}");
            inventory.SpendCash(cost, info);
            inventory.Award(stacks, checkStorage: false, info);
        }

        /// <summary>Buys each stack for tickets. Skips stacks that have no price in tickets.</summary>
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

        /// <summary>Describes the purchase for analytics. Adds details if the player buys expedition energy or lives for a timed event.</summary>
        TransactionInfo GetInfo()
        {
            string? details = null;
            var customLocation = location;
            foreach (var stack in stacks)
            {
                if (stack.IsCurrency(CurrencyType.ExpeditionEnergy))
                {
                    details = PurchaseDetails.ExpeditionShop();
                    customLocation = LocationType.Expedition;
                    break;
                }
                if (stack.stackType == StackType.EventCostItem)
                    details = PurchaseDetails.EventLives(stack);
                if (details != null)
                    break;
            }
            var source = useTicket ? TransactionSource.ResourceBuyForTicket : TransactionSource.ResourceBuyForCash;
            return new TransactionInfo(source, customLocation: customLocation, details: details) { dailyBuy = !useTicket };
        }
    }
}
