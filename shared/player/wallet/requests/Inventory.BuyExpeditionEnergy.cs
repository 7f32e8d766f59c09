namespace Corvane.Modules;

public sealed partial class Inventory
{
    /// <summary>Buys expedition energy for diamonds.</summary>
    public sealed class BuyExpeditionEnergy : Request<RewardsResponse>
    {
        /// <summary>The amount to buy. Ignored if <see cref="useDynamic"/> is false: then the player buys a pack of fixed size.</summary>
        public int energyBuyCount;

        public bool useDynamic;
        public ExpeditionData? expedition;

        protected override void Process(Inventory inventory, RewardsResponse response)
        {
            var data = GlobalConfigs.Instance.expeditionEnergyData;
            var (energy, cash) = useDynamic
                ? (energyBuyCount, data.GetDynamicCostForEnergy(energyBuyCount))
                : data.GetDefaultOfferData();
            if (energy < 1)
                Fail("Nothing to buy");

            var info = new TransactionInfo(TransactionSource.ResourceBuyForCash, customLocation: LocationType.Expedition,
                details: PurchaseDetails.ExpeditionTooltip(expedition));
            inventory.SpendCash(cash, info);
            inventory.Award(ItemStack.ExpeditionEnergy(energy), info);
        }
    }
}
