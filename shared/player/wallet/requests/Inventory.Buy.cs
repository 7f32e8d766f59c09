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
            // Negative amounts would have a negative price, so the player would get diamonds for them.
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

        /// <summary>Buys each stack for tickets. Skips stacks that have no price in tickets, so the player neither gets nor pays them.</summary>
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

        /// <summary>Describes the purchase for analytics.</summary>
        TransactionInfo GetInfo()
        {
            var source = useTicket ? TransactionSource.ResourceBuyForTicket : TransactionSource.ResourceBuyForCash;
            var (place, details) = GetDetails();
            return new TransactionInfo(source, customLocation: place, details: details) { dailyBuy = !useTicket };
        }

        /// <summary>Returns where the purchase happens. Adds details for the first stack that is expedition energy or lives for a timed event.</summary>
        (LocationType Place, string? Details) GetDetails()
        {
            foreach (var stack in stacks)
            {
                if (stack.IsCurrency(CurrencyType.ExpeditionEnergy))
                    return (LocationType.Expedition, PurchaseDetails.ExpeditionShop());
                if (stack.stackType == StackType.EventCostItem && PurchaseDetails.EventLives(stack) is { } details)
                    return (location, details);
            }
            return (location, null);
        }
    }
}
