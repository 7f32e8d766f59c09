namespace Corvane.Modules;

// The requests for the architecture bureau's chests, which contain decorations.
public sealed partial class PlayerCity
{
    public sealed class BuyBureauChestResponse : Response
    {
        public CitySurpriseDecorSlotData? decorData;

        /// <summary>Whether the player already had the decoration and got a compensation instead.</summary>
        public bool duplicate;

        public List<ItemStack> rewards = [];
    }

    public sealed class BuyBureauChest : Request<BuyBureauChestResponse>
    {
        public SurpriseDecorChest? chest;

        protected override void Process(PlayerCity module, BuyBureauChestResponse response)
        {
            if (chest is not { CanDropDecor: true })
                Fail($"Chest {(int)(chest?.itemId ?? ItemId.None)} has no available surprise decor to drop");
            var info = new TransactionInfo(TransactionSource.ChestOpen, chest.itemId, customLocation: LocationType.Bureau);
            Inventory.Instance.Spend(chest.cost, info);
            response.rewards = [.. chest.DropFixedRewards()];
            Inventory.Instance.Award(response.rewards, checkStorage: false, info);
            DropDecor(chest, response);

            AnalyticsEvent.BureauBuyChest(chest, response.decorData).ServerTrack();
            DispatchServerEvent(new Quests.QuestTriggerEvent(Quests.QuestTrigger.BureauChestOpened));
        }

        static void DropDecor(SurpriseDecorChest chest, BuyBureauChestResponse response)
        {
            if (Tutorial.InstanceReadonly.InProgress(TutorialId.ArchitectureBureau))
            {
                response.decorData = ArchitectureBureauData.Instance.tutorialDecorReward;
                SurpriseDecorChest.Build(response.decorData!);
                return;
            }
            var exchange = chest.DropDecorFromBureau(out var decor, out response.duplicate);
            response.decorData = decor;
            if (!response.duplicate)
                return;
            Inventory.Instance.Award(exchange,
                new TransactionInfo(TransactionSource.BureauDuplicate, chest.itemId, (int)(exchange.specialItem?.itemId ?? ItemId.None)));
            response.rewards.Add(exchange);
        }
    }
}
